/*
 * Holds one category of the catalogue: a GUID that decides its identity, and a phrase code that
 * leads to its icon through a fixed table. Two instances with the same GUID are equal even when
 * their phrase codes differ, so categories made by separate loads can be compared with each other.
 */
namespace Norvi.app.topics;

/// <summary>One category of the catalogue, known by its GUID.</summary>
public class Category : IEquatable<Category>
{
    private static readonly Dictionary<string, string> Paths = new()
    {
        [GUIDictionaryKeys.PhraseKey_Category_Holiday.key] = "UIAtlas/CategoryIcon-Holiday",
        [GUIDictionaryKeys.PhraseKey_Category_Business.key] = "UIAtlas/CategoryIcon-Business",
        [GUIDictionaryKeys.PhraseKey_Category_FriendsAndFamily.key] = "UIAtlas/CategoryIcon-FriendsFamily",
        [GUIDictionaryKeys.PhraseKey_Category_LivingAbroad.key] = "UIAtlas/CategoryIcon-LivingAbroad",
        [GUIDictionaryKeys.PhraseKey_Category_ALaCarte.key] = "UIAtlas/CategoryIcon-ALaCarte",
        [GUIDictionaryKeys.PhraseKey_Category_Level1.key] = "UIAtlas/CategoryIcon-1",
        [GUIDictionaryKeys.PhraseKey_Category_Level2.key] = "UIAtlas/CategoryIcon-2",
        [GUIDictionaryKeys.PhraseKey_Category_Level3.key] = "UIAtlas/CategoryIcon-3",
    };

    /// <summary>
    /// Leaves PhraseCode null and Guid empty, so categories made this way equal one another and
    /// have no icon.
    /// </summary>
    public Category() { }

    public Category(string? zPhraseCode, Guid zGuid)
    {
        PhraseCode = zPhraseCode;
        Guid = zGuid;
    }

    /// <summary>Phrase key of the name.</summary>
    public string? PhraseCode { get; }

    public Guid Guid { get; }

    /// <summary>The name of the icon's sprite, or null for a category without one.</summary>
    public string? GetIconResourcePath() => PhraseCode is null ? null : Paths.GetValueOrDefault(PhraseCode);

    public bool Equals(Category? other) => other is not null && Guid == other.Guid;

    /// <summary>
    /// Asks for the same runtime type before comparing GUIDs, which the typed overload does not.
    /// </summary>
    public override bool Equals(object? obj) => obj?.GetType() == GetType() && Equals((Category)obj);

    public override int GetHashCode() => Guid.GetHashCode();
}
