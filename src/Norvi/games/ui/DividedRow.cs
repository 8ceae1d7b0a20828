namespace Norvi.app.ui;

/// <summary>
/// A row of groups of controls with a line between each two. A group that shows nothing takes no room, and has no line.
/// </summary>
/// <remarks>Its object's children are a group, a line, a group, and so on.</remarks>
public sealed class DividedRow : Component
{
    protected override void OnLateUpdate()
    {
        var follows = false;
        for (var index = 0; index < Object.Children.Count; index += 2)
        {
            var group = Object.Children[index];
            var isSeen = ShowsSomething(group);
            group.Get<LayoutElement>()!.Ignore = !isSeen;
            if (index > 0) Object.Children[index - 1].ActiveSelf = isSeen && follows;
            follows |= isSeen;
        }
    }

    private static bool ShowsSomething(SceneObject group)
    {
        for (var index = 0; index < group.Children.Count; index++)
        {
            if (group.Children[index].ActiveInHierarchy) return true;
        }
        return false;
    }
}
