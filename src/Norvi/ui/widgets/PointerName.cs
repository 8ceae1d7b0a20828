using System.Collections;
using System.Numerics;
using static Norvi.app.ui.TemplateParts;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.ui;

/// <summary>Tells what a control leads to that says so only by a symbol: its name shows below it while the pointer rests on it.</summary>
/// <param name="name">The name in the interface's language.</param>
/// <param name="symbol">The part of the control that is the symbol. While it is hidden there is no name.</param>
public sealed class PointerName(GUIPhraseKey name, string symbol) : Component
{
    private const float RestSeconds = .3f;
    private const float Gap = 6;

    private Selectable? control;
    private Routine? resting;
    private SceneObject? shown;

    protected override void OnEnable()
    {
        control = Get<Selectable>()!;
        control.StateChanged += Follow;
    }

    protected override void OnDisable()
    {
        control!.StateChanged -= Follow;
        Hide();
    }

    private void Follow()
    {
        Hide();
        if (control!.State == ControlState.Over && Object.FindChild(symbol) is { ActiveSelf: true } sign) resting = Run(ShowWhenRested(sign));
    }

    private void Hide()
    {
        resting?.Stop();
        shown?.Destroy();
        shown = null;
    }

    private IEnumerator ShowWhenRested(SceneObject sign)
    {
        for (var end = Clock.Now + RestSeconds; Clock.Now < end;) yield return null;
        if (LayoutManager.CoreLayout?.GetParentForPanel(CorePanelLayout.ePanel.OverlayLayer) is not { } layer) yield break;
        var text = Text(TextPreset.Standard, weight: 600, text: name.Translate());
        ((Label)text[0]).Wrap = false;
        shown = Part("pointerName",
            [
                new Panel { Corners = Look.ControlCorners, Shadows = Look.CardShadows, TakesPointer = false },
                new HorizontalGroup { Padding = new Padding(14, 14, 7, 7) },
                new ContentFitter { Width = ContentFit.Preferred, Height = ContentFit.Preferred },
            ],
            Part("text", text));
        shown.SetParent(layer);
        // It grows to the left: the symbol may stand at the window's edge.
        shown.Rect.Pivot = Vector2.One;
        var place = sign.Rect.WorldRect;
        shown.Rect.WorldPosition = new Vector2(place.X + place.Width, Rect.WorldRect.Y);
        shown.Rect.Position -= new Vector2(0, Gap);
    }
}
