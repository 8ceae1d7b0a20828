namespace Norvi.ContentBuilder.Tables;

/// <summary>A language to learn.</summary>
/// <param name="Number">Its number everywhere in the application.</param>
/// <param name="Member">Its name in code and in the files.</param>
/// <param name="Voice">The speech program's name for it.</param>
/// <param name="Texts">The file of its interface texts, empty when the interface does not speak it.</param>
/// <param name="Popularity">Its place among the interface languages, 0 for none.</param>
public sealed record Language(
    int Number, string Member, string OwnName, string Voice, string Texts, int Popularity, string[] SearchTerms)
{
    public static List<Language> ReadAll(Workplace place) =>
        [.. TabTable.Read(place.Source("languages.tsv")).Skip(1).Select(Read)];

    private static Language Read(TabRow row)
    {
        if (!int.TryParse(row[0], out var number))
            throw row.Fault($"\"{row[0]}\" is no language number");
        _ = int.TryParse(row[5], out var popularity);
        return new Language(number, row[1], row[2], row[3], row[4], popularity, row[6].Split(", "));
    }
}
