using System.Numerics;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Engine;

[Collection(ApplicationTests.Name)]
public sealed class LayoutTests : IDisposable
{
    private readonly FrameLoop loop;
    private readonly OffscreenHost host = new(1280, 800);

    public LayoutTests()
    {
        Clock.UseVirtual(new DateTime(2026, 1, 2));
        loop = new FrameLoop(host);
    }

    public void Dispose() => loop.Dispose();

    [Fact]
    public void A_text_that_wraps_makes_its_column_grow()
    {
        var text = new WrappingText { Area = 20_000 };
        var column = new SceneObject("column")
        {
            Components = { new VerticalGroup { Spacing = 10, Padding = new Padding(5) }, new ContentFitter { Height = ContentFit.Preferred } },
            Children =
            {
                new SceneObject("text") { Components = { text } },
                new SceneObject("below") { Components = { new LayoutElement { PreferredWidth = 50, PreferredHeight = 30 } } },
            },
        };
        column.Rect.Place(new Vector2(0, 1), new Vector2(210, 1));
        column.SetParent(Scene.Root);
        loop.RunFrame();
        Assert.Equal(new Vector2(210, 150), column.Rect.Size);
        Assert.Equal(new Rect(5, 5, 50, 30), column.Children[1].Rect.InParent);

        column.Rect.SetLength(0, 110);
        loop.RunFrame();
        Assert.Equal(new Vector2(110, 250), column.Rect.Size);
    }

    /// <summary>Takes the same area at every width, like a long text.</summary>
    private sealed class WrappingText : Component, ILayoutElement
    {
        public float Area { get; init; }

        public int LayoutPriority => 0;

        public LayoutLengths Measure(int axis) => axis == 0 ? new(0, Area, -1) : new(0, Area / Rect.Width, -1);
    }
}
