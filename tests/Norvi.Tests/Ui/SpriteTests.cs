/*
 * Checks what callers get when a picture can't be supplied: null, with a log entry if a name was
 * looked up in vain or bytes were damaged, but silence for a null name. Loading the same
 * background twice must give two separate objects, so that disposing one leaves the other usable.
 */
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class SpriteTests
{
    [Fact]
    public void What_is_missing_or_no_picture_leaves_its_place_empty()
    {
        using var run = new TestRun();
        Assert.Null(SpriteAssets.UIAssets!.Find(null));
        Assert.Empty(run.Entries);
        Assert.Null(SpriteAssets.UIAssets.Find("UIAtlas/Nothing"));
        Assert.NotNull(SpriteAssets.Languages!.Find(IconPaths.GetIconAtlasPath(Language.British_English)));
        Assert.Null(SpriteLoader.CreateTextureFromBytes("LanguageImages/0", [1, 2, 3]));
        // Exactly two entries in call order: the null lookup and the successful flag lookup above
        // have added none.
        Assert.Collection(
            run.Entries,
            missing => Assert.Equal("sprite not found: UIAtlas/Nothing", missing.Message),
            damaged => Assert.Contains("LanguageImages/0", damaged.Message));
        Assert.Null(run.Await(SpriteLoader.LoadImageBytesAsync("LanguageImages/0")));
        var path = IconPaths.GetBackgroundImagePath(Language.French);
        using var first = SpriteLoader.LoadImageBytes(path)!;
        using var second = SpriteLoader.LoadImageBytes(path)!;
        Assert.NotSame(first, second);
        Assert.Equal(first.Name, second.Name);
    }
}
