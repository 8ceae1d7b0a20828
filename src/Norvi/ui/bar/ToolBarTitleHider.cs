namespace Norvi.app.ui;

/// <summary>The title of the navigation bar. It hides rather than running under the buttons beside it.</summary>
public sealed class ToolBarTitleHider : Component
{
    [Part] private readonly Label text = null!;

    /// <summary>The buttons to the right of the title.</summary>
    public SceneObject? icons { get; set; }

    public string Text
    {
        get => text.Text;
        set
        {
            text.Text = value;
            CheckTextOverflow();
        }
    }

    /// <summary>Looks after the next layout whether the title fits.</summary>
    public async void CheckTextOverflow()
    {
        text.Get<DynamicTextStyleTMP>()?.UpdateTextStyle();
        await Frame.Next;
        if (!Alive || icons is null) return;
        var titleEnd = text.Rect.WorldRect.Center.X + Canvas.Scale * text.Measure().X / 2;
        text.Object.ActiveSelf = titleEnd < icons.Rect.WorldRect.X;
    }
}
