namespace Norvi.shared.core;

/// <summary>What an identity provider switches for its learners; null leaves a switch unset.</summary>
public record struct IdentityProviderFeatureConfig
{
    public bool? DisableBlackboard { get; set; }
    public bool? DisableInvites { get; set; }
    public bool? LanguageKioskMode { get; set; }
    public bool? DisableMailingConsentRequest { get; set; }
    public bool? DisablePhrasebook { get; set; }
}
