using System.Numerics;
using static Norvi.app.ui.TemplateParts;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.ui;

/// <summary>The templates that menus, forms and messages are made of.</summary>
public static class MenuTemplates
{
    public const string MenuPath = "DynamicUIPrefabs/ActivityLayout-Menu";
    public const string ColumnPath = "DynamicUIPrefabs/Module-MenuButtonLayout";
    public const string PicturePath = "DynamicUIPrefabs/MenuElement-Slide-Flexible";
    public const string TextPath = "DynamicUIPrefabs/MenuElement-Text-Block";
    public const string ButtonPath = "DynamicUIPrefabs/MenuElement-StandardButton";

    private const float CardWidth = 496;
    private const float CardPadding = 40;
    private const float PictureSize = 104;
    private const float ButtonHeight = 54;
    private const float Spacing = 24;

    public static void Register()
    {
        Templates.Register(MenuPath, Menu);
        Templates.Register(ColumnPath, Column);
        Templates.Register(PicturePath, PictureWithText);
        Templates.Register(TextPath, Paragraph);
        Templates.Register(ButtonPath, StandardButton);
    }

    private static SceneObject Menu() => Filling("Menu", [new MenuPanel()],
        Part("panel",
            [
                new Panel { Corners = new Corners(Look.CardCorners), Shadows = Look.CardShadows },
                new VerticalGroup { Padding = new Padding(CardPadding), ExpandWidth = true },
                new ContentFitter { Height = ContentFit.Preferred },
            ])
            .At(new Vector2(.5f), new Vector2(CardWidth, 0)));

    private static SceneObject Column() => Part("Column", [new VerticalGroup { Spacing = Spacing, ExpandWidth = true }]);

    private static SceneObject PictureWithText() => Part("Picture",
        [new IconWithText(), new LayoutElement { MinHeight = PictureSize, PreferredHeight = PictureSize }],
        Filling("m_Image", [new Image { PreserveAspect = true, TakesPointer = false }, new ColourTintElement()]));

    private static SceneObject Paragraph()
    {
        var text = Text(TextPreset.StandardEnlarged, DynamicTextAlignment.Centered, DynamicTextColorStyle.Unchanged, weight: 400);
        ((Label)text[0]).Color = Look.Soft;
        return Part("Text", [new TextBlock(), .. text]);
    }

    private static SceneObject StandardButton() => Part("Button",
        [
            new MenuButton(),
            new Button(),
            new Panel
            {
                Corners = new Corners(Look.ControlCorners),
                Upper = NorviColorPallette.Blue.Shade(.92f),
                Lower = NorviColorPallette.Blue.Shade(.78f),
            },
            new StateTint(),
            new LayoutElement { MinHeight = ButtonHeight, PreferredHeight = ButtonHeight },
        ],
        Filling("m_ButtonText", Text(TextPreset.StandardEnlarged, DynamicTextAlignment.Centered, DynamicTextColorStyle.White)));
}
