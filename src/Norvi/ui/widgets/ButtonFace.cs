/*
 * Paints what depends on whether a button is the main one: the panel, the pointed-at tint, the
 * texts and the symbols. OnCreate and the setter of IsMain both lead to Apply. It searches
 * inactive children too, so hidden parts already have the right colour when they are shown.
 */
namespace Norvi.app.ui;

/// <summary>The look of a button with a text: filled where it is what most people will press, else only outlined.</summary>
public sealed class ButtonFace : Component
{
    private bool isMain;

    public bool IsMain
    {
        get => isMain;
        set
        {
            isMain = value;
            // Before the component lives, the value is only kept, and OnCreate applies it.
            if (Alive) Apply();
        }
    }

    protected override void OnCreate() => Apply();

    private void Apply()
    {
        if (Get<Panel>() is { } face)
        {
            face.Upper = isMain ? NorviColorPallette.Blue.Shade(.92f) : Color.White;
            face.Lower = isMain ? NorviColorPallette.Blue.Shade(.78f) : Color.White;
            face.BorderWidth = isMain ? 0 : Look.OutlineWidth;
            face.BorderColor = Look.Line;
        }
        if (Get<StateTint>() is { } states) states.Over = isMain ? Color.White.Shade(1.1f) : ColorUtil.ShiftToWhite(NorviColorPallette.Blue, .9f);
        foreach (var style in Object.FindAll<DynamicTextStyleTMP>(inactiveToo: true))
        {
            style.ColorStyle = isMain ? DynamicTextColorStyle.White : DynamicTextColorStyle.Black;
            style.UpdateTextStyle();
        }
        foreach (var tint in Object.FindAll<SymbolTint>(inactiveToo: true)) tint.IsWhite = isMain;
    }
}
