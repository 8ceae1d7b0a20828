/*
 * Holds the committed pack against the committed sources and against the picture names written in
 * the program's code. Both tests work on the real repository found by Workplace.Find, so they can
 * fail after a change to a table, a picture or a source file.
 */
using System.Text.RegularExpressions;
using Norvi.ContentBuilder;
using Norvi.ContentBuilder.Check;
using Norvi.ContentBuilder.Tables;

namespace Norvi.Tests.ContentBuilder;

/// <summary>The pack as it is committed.</summary>
public sealed partial class ShippedPackTests
{
    [Fact]
    public void Pack_is_complete_and_current()
    {
        var place = Workplace.Find();
        Assert.Empty(new PackCheck(place, new SourceTables(place)).Problems());
    }

    [Fact]
    public void Every_picture_that_the_code_names_is_in_the_pack()
    {
        var place = Workplace.Find();
        var names = Sprite.ReadAll(place).Select(sprite => sprite.Name).ToHashSet();
        var code = Path.Combine(place.Repository, "src");
        var missing = from file in Directory.EnumerateFiles(code, "*.cs", SearchOption.AllDirectories)
                      from match in PictureName().Matches(File.ReadAllText(file))
                      let name = match.Groups[1].Value
                      where !names.Contains(name)
                      select $"{Path.GetFileName(file)}: {name}";
        Assert.Empty(missing);
    }

    /// <summary>
    /// A brace ends the match before the closing quote, so names put together by interpolation,
    /// such as "UIAtlas/Icon-{n}", are passed over.
    /// </summary>
    [GeneratedRegex("\"((?:UIAtlas|UIElements|Parts)/[^\"{]+)\"")]
    private static partial Regex PictureName();
}
