namespace Norvi.app.topics;

/// <summary>One category of the catalogue, known by its GUID.</summary>
public class Category : IEquatable<Category>
{
    private static readonly Dictionary<string, string> Paths = new()
    {
        ["pk_cat_holiday"] = "UIAtlas/CategoryIcon-Holiday",
        ["pk_cat_business"] = "UIAtlas/CategoryIcon-Business",
        ["pk_cat_friendsandfamily"] = "UIAtlas/CategoryIcon-FriendsFamily",
        ["pk_cat_livingabroad"] = "UIAtlas/CategoryIcon-LivingAbroad",
        ["pk_cat_alacarte"] = "UIAtlas/CategoryIcon-ALaCarte",
        ["pk_cat_level1"] = "UIAtlas/CategoryIcon-1",
        ["pk_cat_level2"] = "UIAtlas/CategoryIcon-2",
        ["pk_cat_level3"] = "UIAtlas/CategoryIcon-3",
    };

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

    public override bool Equals(object? obj) => obj?.GetType() == GetType() && Equals((Category)obj);

    public override int GetHashCode() => Guid.GetHashCode();
}
