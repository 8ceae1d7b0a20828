namespace Norvi.app.ui;

/// <summary>A text that shows exactly what it is given.</summary>
public sealed class UIText : Component
{
    [Part] private readonly Label text = null!;

    public string Text { get => text.Text; set => text.Text = value; }

    protected override void OnCreate() => text.Markup = false;
}
