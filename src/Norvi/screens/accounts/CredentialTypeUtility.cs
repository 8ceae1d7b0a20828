/*
 * Chooses the ContentKind for a credential type; a type without a case of its own, even an
 * undefined value, gives Standard instead of throwing.
 */
namespace Norvi.shared.core;

/// <summary>The fields of an institution's own form.</summary>
public static class CredentialTypeUtility
{
    public static ContentKind GetContentType(this eCredentialType credentialType) => credentialType switch
    {
        eCredentialType.Integer => ContentKind.Integer,
        eCredentialType.Alphanumeric => ContentKind.Alphanumeric,
        eCredentialType.Password => ContentKind.Password,
        _ => ContentKind.Standard,
    };
}
