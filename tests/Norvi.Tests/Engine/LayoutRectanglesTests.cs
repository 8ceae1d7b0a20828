/*
 * Compares the rectangles that row, column and grid groups give their children with numbers worked
 * out by hand. Each entry of Cases holds a group, the size of its parent, the children and the
 * expected rectangles, and its key is the name under which the one test runs it. The test builds
 * the parent, lets one frame pass so that the layout is done, and then reads where each child
 * lies. Box, Fixed and Ignored make children that ask for a length, bring their own or stay out of
 * the layout.
 */
using System.Numerics;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Engine;

/// <summary>Exact places and sizes of the children of each kind of group.</summary>
[Collection(ApplicationTests.Name)]
public sealed class LayoutRectanglesTests
{
    /// <summary>
    /// Rectangles count from the parent's lower left corner. In the short row 140 - 10 = 130 is
    /// left for minimums of 50 and preferred widths of 160, so each child gets 80 / 110 of its way:
    /// 20 + 0.727 × 80 = 78.18 and 30 + 0.727 × 30 = 51.82. In the flexible row 200 are over and
    /// are shared 1 to 3, so 30 becomes 80 and 180. The expanding column has 210 - 10 - 100 = 100
    /// over, 50 for each child.
    /// </summary>
    private static readonly Dictionary<string, (LayoutGroup Group, Vector2 Size, SceneObject[] Children, Rect[] Expected)> Cases = new()
    {
        ["a row gives preferred sizes from the upper left"] = (
            new HorizontalGroup { Padding = new Padding(10, 0, 20, 0), Spacing = 5 }, new(300, 100),
            [Box(50, 20), Box(30, 40)],
            [new(10, 60, 50, 20), new(65, 40, 30, 40)]),
        ["a row that is short gives everybody the same share of the way from minimum to preferred"] = (
            new HorizontalGroup { Spacing = 10 }, new(140, 50),
            [Box(100, 50, minWidth: 20), Box(60, 50, minWidth: 30)],
            [new(0, 0, 78.181816f, 50), new(88.181816f, 0, 51.818184f, 50)]),
        ["a row that can't hold the minimums runs over"] = (
            new HorizontalGroup(), new(40, 10),
            [Box(100, 10, minWidth: 30), Box(100, 10, minWidth: 30)],
            [new(0, 0, 30, 10), new(30, 0, 30, 10)]),
        ["what is over goes to flexible children by their shares"] = (
            new HorizontalGroup(), new(300, 10),
            [Box(40, 10), Box(30, 10, flexibleWidth: 1), Box(30, 10, flexibleWidth: 3)],
            [new(0, 0, 40, 10), new(40, 0, 80, 10), new(120, 0, 180, 10)]),
        ["a centred row without flexible children"] = (
            new HorizontalGroup { Alignment = Alignment.MiddleCenter, Spacing = 20 }, new(200, 100),
            [Box(40, 20), Box(40, 60)],
            [new(50, 40, 40, 20), new(110, 20, 40, 60)]),
        ["a row that does not control lengths places children in equal slots"] = (
            new HorizontalGroup { ControlWidth = false, ControlHeight = false, ExpandWidth = true, Alignment = Alignment.LowerRight }, new(400, 100),
            [Fixed(100, 40), Fixed(100, 60)],
            [new(100, 0, 100, 40), new(300, 0, 100, 60)]),
        ["an expanding column, last child first, without the one that is ignored"] = (
            new VerticalGroup { ExpandWidth = true, ExpandHeight = true, Reverse = true, Spacing = 10 }, new(80, 210),
            [Box(10, 20), Ignored(33, 33), Box(10, 80)],
            [new(0, 0, 80, 70), new(-16.5f + 40, -16.5f + 105, 33, 33), new(0, 80, 80, 130)]),
        ["a grid wraps where the next cell does not fit"] = (
            new GridGroup { CellSize = new(100, 50), Spacing = new(10, 5), Padding = new Padding(20) }, new(250, 200),
            [Box(1, 1), Box(1, 1), Box(1, 1)],
            [new(20, 130, 100, 50), new(130, 130, 100, 50), new(20, 75, 100, 50)]),
        ["a grid filled in columns from the lower right"] = (
            new GridGroup { CellSize = new(10, 10), ColumnsFirst = true, FixedRows = 3, StartCorner = GridCorner.LowerRight }, new(20, 30),
            [Box(1, 1), Box(1, 1), Box(1, 1), Box(1, 1)],
            [new(10, 0, 10, 10), new(10, 10, 10, 10), new(10, 20, 10, 10), new(0, 0, 10, 10)]),
        ["a grid with fewer children than columns is centred by what is there"] = (
            new GridGroup { CellSize = new(50, 50), FixedColumns = 4, Alignment = Alignment.MiddleCenter }, new(300, 100),
            [Box(1, 1), Box(1, 1)],
            [new(100, 25, 50, 50), new(150, 25, 50, 50)]),
        ["a last row that is not full can stand in the middle"] = (
            new GridGroup { CellSize = new(50, 50), FixedColumns = 2, CentresLastLine = true }, new(100, 100),
            [Box(1, 1), Box(1, 1), Box(1, 1)],
            [new(0, 50, 50, 50), new(50, 50, 50, 50), new(25, 0, 50, 50)]),
        ["cells that share the width leave no column out for a rounding error"] = (
            new GridGroup { CellSize = new(1234.567f / 7, 10) }, new(1234.567f, 10),
            [.. Enumerable.Range(0, 7).Select(_ => Box(1, 1))],
            [.. Enumerable.Range(0, 7).Select(column => new Rect(column * (1234.567f / 7), 0, 1234.567f / 7, 10))]),
    };

    /// <summary>
    /// Only the names are handed to the test, which looks up the rest, so a new entry in Cases is
    /// run without further work.
    /// </summary>
    public static TheoryData<string> Names => [.. Cases.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void Children_lie_where_the_group_puts_them(string name)
    {
        // The objects in Cases are made once, with the class, and are put into a scene here, so an
        // entry must not share its group or children with another.
        var (group, size, children, expected) = Cases[name];
        using var run = new TestRun();
        var parent = new SceneObject("group") { Components = { group } };
        parent.Rect.Place(Vector2.Zero, size);
        foreach (var child in children) parent.Children.Add(child);
        parent.SetParent(Scene.Root);
        run.NextFrame();

        // Goes by the order in which the children were added, not by where they are seen: with
        // Reverse the first child is expected at the bottom.
        for (var index = 0; index < expected.Length; index++)
        {
            var actual = children[index].Rect.InParent;
            // Adds the error in place to the error in size. The small allowance is for float
            // rounding, as with seven columns of 1234.567 / 7.
            var distance = (actual.Position - expected[index].Position).Length() + (actual.Size - expected[index].Size).Length();
            Assert.True(distance < 0.001f, $"Child {index} lies at {actual.Position} with size {actual.Size}.");
        }
    }

    /// <summary>
    /// Lengths that a case leaves out are passed on as -1, so they differ from a real 0.
    /// </summary>
    private static SceneObject Box(float width, float height, float minWidth = -1, float flexibleWidth = -1) => new("box")
    {
        Components =
        {
            new LayoutElement { PreferredWidth = width, PreferredHeight = height, MinWidth = minWidth, FlexibleWidth = flexibleWidth },
        },
    };

    /// <summary>
    /// Has no LayoutElement, only a size of its own, which a group keeps if it does not control
    /// lengths: in a row of 400 each of two children has a slot of 200 and stands at its right end,
    /// at 100 and 300.
    /// </summary>
    private static SceneObject Fixed(float width, float height) => new("fixed") { Rect = { SizeDelta = new(width, height) } };

    /// <summary>
    /// Takes no slot and no spacing, and stays in the middle of its parent: at 40 - 16.5 and 105 -
    /// 16.5 in a column of 80 × 210.
    /// </summary>
    private static SceneObject Ignored(float width, float height)
    {
        var item = Fixed(width, height);
        item.Components.Add(new LayoutElement { Ignore = true });
        return item;
    }
}
