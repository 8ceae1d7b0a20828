using System.Text.Json.Serialization;

namespace Norvi.shared.models;

/// <summary>A learner's answer to one mailing list; null while unanswered.</summary>
public class MailingConsent
{
    [JsonConstructor]
    public MailingConsent()
    {
    }

    public MailingConsent(string? itemName, bool? consent = null)
    {
        ItemName = itemName;
        Consent = consent;
    }

    public string? ItemName { get; set; }
    public bool? Consent { get; set; }

    public void SetConsent(bool consent) => Consent = consent;
}
