/*
 * Builds the object trees of the text box, the speech card, the footer and the counters, and
 * registers each under a path. Register also calls the registration of the card, score and
 * practice templates, so one call covers them all. Screens then ask for a widget by its path, as
 * GamePartsScene does with FooterPath. The names given to the parts are a contract with the
 * components, whose [Part] fields carry the same names.
 */
using System.Numerics;
using static Norvi.app.ui.TemplateParts;
using Preset = Norvi.app.ui.DynamicLayoutIntData.Preset;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.ui;

/// <summary>The templates of the games' screens.</summary>
public static class GameTemplates
{
    /// <summary>
    /// Each path is the key both for registering a template and for creating it, so use these
    /// constants in both places.
    /// </summary>
    public const string TextBoxPath = "ActivityUIPrefabs/TextBox";
    public const string SpeechCardPath = "ActivityUIPrefabs/Game/SpeechCard";
    public const string FooterPath = "DynamicUIPrefabs/Module-FooterBar";
    public const string CounterPath = "DynamicUIPrefabs/Counter-Icon-Circle";
    public const string LargeCounterPath = "DynamicUIPrefabs/Counter-Icon-Circle-Large";

    private const float CountdownHeight = 8;
    private const float CounterRim = 5;

    /// <summary>To be called once, before the first game.</summary>
    public static void Register()
    {
        CardTemplates.Register();
        ScoreTemplates.Register();
        PracticeTemplates.Register();
        Templates.Register(TextBoxPath, () => Part("TextBox", [new TextBox(), new VerticalGroup { ExpandWidth = true }],
            Part("mTextPanel", [new VerticalGroup { ExpandWidth = true }],
                Part("text", Text(TextPreset.Standard, DynamicTextAlignment.Centered)))));
        Templates.Register(SpeechCardPath, Speech);
        Templates.Register(FooterPath, Footer);
        // Both counters have the same parts and differ only in the size preset and the text
        // preset.
        Templates.Register(CounterPath, () => Counter(Preset.CircularIconButton_Small, TextPreset.GamePhrase));
        Templates.Register(LargeCounterPath, () => Counter(Preset.CircularIconButton_Large, TextPreset.Large));
    }

    /// <summary>Keeps its room while the card is hidden. A longer text grows downwards, so that nothing above moves.</summary>
    private static SceneObject Speech() => Part("SpeechCard",
        [
            new SpeechCard(),
            new VerticalGroup { Padding = new Padding(28, 28, 0, 0), ControlHeight = false, Alignment = Alignment.UpperCenter },
            new LayoutElement { MinHeight = SpeechCard.Height, PreferredHeight = SpeechCard.Height },
        ],
        Part("card",
            [
                new Panel { Corners = Look.SpeechCorners, Shadows = Look.CardShadows },
                new VerticalGroup { Padding = new Padding(32, 32, 12, 12), ExpandWidth = true, Alignment = Alignment.MiddleCenter },
                new LayoutElement { MinWidth = 220, MinHeight = SpeechCard.Height },
                new ContentFitter { Height = ContentFit.Preferred },
            ]).Hidden());

    /// <summary>
    /// The countdown and the fill inside it both start hidden, so the fill is seen only once both
    /// are active. Line, countdown and fill don't take the pointer.
    /// </summary>
    private static SceneObject Footer()
    {
        var fill = Filling("m_ToolbarFill",
            [new Panel { Corners = new Corners(0, 4, 4, 0), TakesPointer = false }, new ColourTintElement()]);
        return Part("FooterBar", [new FooterBar(), new Panel()],
            OnUpperEdge("line", 1, [new Panel { Fill = Look.BarLine, TakesPointer = false }]),
            OnUpperEdge("countdown", CountdownHeight,
                [new Panel { TakesPointer = false }, new ColourTintElement { m_AddWhite = .72f }],
                fill.Hidden()).Hidden(),
            Filling("m_ButtonPanelSmall", [new FooterRow()]),
            Filling("m_ButtonPanelLarge", [new FooterRow { Spacing = 36 }]));
    }

    /// <summary>
    /// Lays a strip across the full width of its parent, standing on the upper edge and reaching
    /// outwards. Both anchors lie at y = 1, so the offsets alone give the height: the countdown
    /// reaches from 0 to 8 above the footer, the line from 0 to 1.
    /// </summary>
    private static SceneObject OnUpperEdge(string name, float height, Component[] components, params SceneObject[] children)
    {
        var bar = Part(name, components, children);
        (bar.Rect.AnchorMin, bar.Rect.AnchorMax) = (new Vector2(0, 1), Vector2.One);
        (bar.Rect.OffsetMin, bar.Rect.OffsetMax) = (Vector2.Zero, new Vector2(0, height));
        return bar;
    }

    /// <summary>
    /// The part names match the fields of IconCounter, which also plays the ClipPlayer here when
    /// its number changes. The disc comes first so that it lies behind ring and number. The text
    /// starts as "0" like the counter's own value, so setting Count to 0 at first plays no motion,
    /// while setting it to 1 does.
    /// </summary>
    private static SceneObject Counter(Preset size, TextPreset number) => Part("Counter",
        [
            new IconCounter(),
            new ClipPlayer { Clip = CardMotions.Swell },
            new LayoutElement(),
            new DynamicElementSize { m_Preset = size, m_AdjustWidth = true, m_AdjustHeight = true },
        ],
        Filling("mFillImage", [new Panel { Corners = Corners.Round, TakesPointer = false }]),
        Filling("mRingImage", [new Ring { Thickness = CounterRim, TakesPointer = false }]),
        Filling("countText", Text(number, DynamicTextAlignment.Centered, DynamicTextColorStyle.Unchanged, text: "0")));
}
