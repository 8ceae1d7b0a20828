namespace Norvi.app.user;

/// <summary>One row of the phrase book or of a search. Rows are equal by their codes and texts, and ordered by their age.</summary>
public sealed record PhraseBookItem(
    string PhraseCode, string TopicCode, string ActivityType, string SourcePhrase, string TargetPhrase, string Transliteration, DateTime DateAdded)
    : IComparable<PhraseBookItem>
{
    public PhraseBookItem(PhraseSearchResult found)
        : this(
            found.PhraseCode ?? "",
            found.TopicCode ?? "",
            found.ActivityType ?? "",
            found.SourcePhrase ?? "",
            found.TargetPhrase ?? "",
            found.Transliteration ?? "",
            Clock.UtcNow) =>
        AssetUrl = found.AssetUrl;

    /// <summary>Where its recordings are; only the service's search results tell.</summary>
    public PhraseAssetUrl? AssetUrl { get; }

    /// <summary>What stands in the book for this row.</summary>
    public UserPhraseBook.UserPhraseBookEntry Entry => new(PhraseCode, TopicCode, ActivityType, DateAdded);

    private (string, string, string, string, string, string) Identity =>
        (PhraseCode, TopicCode, ActivityType, SourcePhrase, TargetPhrase, Transliteration);

    public static int SortByTopic(PhraseBookItem? a, PhraseBookItem? b) =>
        string.Compare(a?.TopicCode, b?.TopicCode, StringComparison.CurrentCulture);

    public int CompareTo(PhraseBookItem? other) => other is null ? 1 : DateAdded.CompareTo(other.DateAdded);

    public bool Equals(PhraseBookItem? other) => other is not null && Identity == other.Identity;

    public override int GetHashCode() => Identity.GetHashCode();
}
