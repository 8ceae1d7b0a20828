namespace Norvi.app.ui;

/// <summary>A paragraph, as high as its text.</summary>
public sealed class TextBlock : Component
{
    public void SetText(string text) => Get<Label>()!.Text = text;
}
