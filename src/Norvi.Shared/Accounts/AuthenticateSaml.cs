/*
 * Carries the sign-in that continues from a session named by SessionID: the request adds the
 * device and its build, and the reply brings a Status together with the token, its expiry and the
 * account's settings.
 */
using System.Text.Json.Serialization;
using Norvi.shared.core;

namespace Norvi.shared.models;

/// <summary>Body of "user/authenticate_saml": signing in with an identity that an institution has confirmed.</summary>
public class AuthenticateSamlRequest
{
    public Guid SessionID { get; set; }
    public BuildInfo? BuildInfo { get; set; }
    public Guid DeviceUniqueId { get; set; }
}

/// <summary>Reply of "user/authenticate_saml".</summary>
public class AuthenticateSamlResponse
{
    /// <summary>
    /// The serializer starts here and then sets the properties it finds, so a body without
    /// ErrorCode reads as Success.
    /// </summary>
    [JsonConstructor]
    public AuthenticateSamlResponse() : this(Status.Success)
    {
    }

    /// <summary>
    /// Sets the code alone: after InvalidSession, for example, Token and Identifier stay all zeros.
    /// </summary>
    public AuthenticateSamlResponse(Status errorCode) => ErrorCode = errorCode;

    public Status ErrorCode { get; set; }
    public DateTime ExpiryTime { get; set; }
    public IdentityProviderFeatureConfig? ExternalLoginIssuerFeatures { get; set; }
    public Guid Identifier { get; set; }
    public bool RequestVerification { get; set; }
    public bool SendDeviceDiagnostics { get; set; }
    public Guid Token { get; set; }
    public bool Verified { get; set; }

    public enum Status
    {
        Success = 0,
        InvalidSession = 1,
        BadRequest = 2,
        SystemException = 3,
    }
}
