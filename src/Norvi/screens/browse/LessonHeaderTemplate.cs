/*
 * Builds the header above a lesson path, hidden at first, from four pieces: the category symbol,
 * the names, the language's picture and the level buttons. Each piece is placed by itself against
 * the header's edges, so the pieces share constants instead of a layout group, and a change to one
 * size may need room elsewhere. IsTall and IsRightToLeft are read while building, which fixes the
 * arrangement for the objects made.
 */
using System.Globalization;
using System.Numerics;
using static Norvi.app.activities.browse.BrowseTemplates;
using static Norvi.app.ui.TemplateParts;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.activities.browse;

/// <summary>What lies above a lesson path: the category, the language's picture, and the levels.</summary>
internal static class LessonHeaderTemplate
{
    private const float PostcardWidth = 470;
    private const float PostcardFromTop = 26;
    /// <summary>
    /// Has to clear the symbol and the names, which share the row above the picture in a tall
    /// window.
    /// </summary>
    private const float PostcardFromTopWhenTall = 186;
    private const float LevelButtonSize = 52;
    private const float RingThickness = 7;

    private static readonly Vector2 Middle = new(.5f);

    private static float IconFromTop => IsTall ? 34 : 38;

    public static SceneObject Create() =>
        Filling("m_LessonCategoryHeaderPanel", [], CategorySymbol(), Names(), LanguagePicture(), LevelButtons()).Hidden();

    private static SceneObject CategorySymbol()
    {
        // The corner is the horizontal anchor and inwards the sign of the offset from it: from the
        // left edge rightwards, or mirrored.
        var (corner, inwards) = IsRightToLeft ? (1, -1) : (0, 1);
        // This icon has neither a button nor a label, which CategoryIcon allows: its Button is
        // null and SetText does nothing.
        return Part("m_LessonCategoryIcon",
            [new CategoryIcon(), new Ring { Thickness = RingThickness, Color = Color.White.WithAlpha(.25f), TakesPointer = false }],
            Filling("m_ProgressFill", [new Ring { Thickness = RingThickness, TakesPointer = false }]),
            Part("m_IconContainer", [Disc(Color.White.WithAlpha(.16f))],
                Part("m_LineIcons", [BrowseIconTemplates.CategoryPicture()]).At(Middle, new Vector2(44 * Look.SymbolMargin))).At(Middle, new Vector2(80)))
            .At(new Vector2(corner, 1), new Vector2(BrowseIconTemplates.CategoryRing), new Vector2(inwards * Side, -IconFromTop));
    }

    /// <summary>As high as the symbol, beside it.</summary>
    private static SceneObject Names()
    {
        // There is no room for a second line: a long title gets smaller.
        var title = WhiteText(TextPreset.ExtraLarge, 700);
        (((Label)title[0]).Wrap, ((Label)title[0]).AutoSize, ((Label)title[0]).Overflow) = (false, true, TextOverflow.Ellipsis);
        // The title's label was changed in place above, so spreading the same components here
        // carries the settings along.
        var names = Part("names", [new VerticalGroup { Alignment = Alignment.MiddleLeft, ExpandWidth = true }],
            Part("categoryLabel", WhiteText(TextPreset.Standard, 400, .8f)),
            Part("m_LessonCategoryTitle", [new TextBox(), .. title]),
            Part("m_LessonCategoryLanguage", [new TextBox(), .. WhiteText(TextPreset.StandardEnlarged, 600, .85f)]));
        // Room for the symbol on the side where reading begins, with a gap of 24.
        var near = Side + BrowseIconTemplates.CategoryRing + 24;
        // In a wide window the picture stands at the far end of the same row, so the names stop
        // 470 + 24 units before the margin. In a tall one they may run up to it.
        var far = IsTall ? Side : Side + PostcardWidth + 24;
        var (left, right) = IsRightToLeft ? (far, near) : (near, far);
        (names.Rect.AnchorMin, names.Rect.AnchorMax) = (new Vector2(0, 1), Vector2.One);
        // Both anchors lie on the top edge, so the offsets count down from there, and their
        // difference makes the box as high as the ring.
        names.Rect.OffsetMin = new Vector2(left, -IconFromTop - BrowseIconTemplates.CategoryRing);
        names.Rect.OffsetMax = new Vector2(-right, -IconFromTop);
        return names;
    }

    /// <summary>Beside the names, or in a tall window in a row of its own.</summary>
    private static SceneObject LanguagePicture()
    {
        // Both arrangements use one name, so a lookup does not depend on the window's shape.
        const string name = "lessonBannerImage";
        if (!IsTall)
        {
            // The corner opposite the category symbol.
            var (corner, inwards) = IsRightToLeft ? (0, 1) : (1, -1);
            var size = new Vector2(PostcardWidth, PostcardWidth / BannerRatio);
            return Postcard(name).At(new Vector2(corner, 1), size, new Vector2(inwards * Side, -PostcardFromTop));
        }
        var wide = Postcard(name, new AspectFitter { Mode = AspectMode.WidthControlsHeight, Ratio = BannerRatio });
        (wide.Rect.AnchorMin, wide.Rect.AnchorMax, wide.Rect.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(.5f, 1));
        // Equal vertical offsets leave the height at 0. The fitter derives it from the width, and
        // the pivot on the top edge lets the picture grow downwards.
        wide.Rect.OffsetMin = new Vector2(Side, -PostcardFromTopWhenTall);
        wide.Rect.OffsetMax = new Vector2(-Side, -PostcardFromTopWhenTall);
        return wide;
    }

    private static SceneObject LevelButtons()
    {
        var buttons = Part("m_LevelButtonPanel",
            [new LevelButtonPanel(), new HorizontalGroup { Spacing = 12, Alignment = Alignment.MiddleCenter }],
            LevelButton(1),
            LevelButton(2),
            LevelButton(3));
        // Anchored to a point at a share of the header's height, so the row moves with that
        // height.
        buttons.Rect.Anchor = new Vector2(.5f, 1 - LessonPathTemplates.LevelsFromTop);
        // Half of a box of 300 by 52 around the anchor. Three buttons of 52 with two gaps of 12
        // need 180 of its width.
        var half = new Vector2(150, LevelButtonSize / 2);
        (buttons.Rect.OffsetMin, buttons.Rect.OffsetMax) = (-half, half);
        return buttons;
    }

    /// <summary>White with a coloured number where the path is, faint elsewhere.</summary>
    private static SceneObject LevelButton(int level)
    {
        var number = level.ToString(CultureInfo.InvariantCulture);
        var faint = Disc(Color.White.WithAlpha(.16f));
        (faint.BorderWidth, faint.BorderColor) = (1.5f, Color.White.WithAlpha(.5f));
        var onFaint = WhiteText(TextPreset.GamePhrase, 700, alignment: DynamicTextAlignment.Centered);
        ((Label)onFaint[0]).Text = number;
        var onWhite = Text(TextPreset.GamePhrase, DynamicTextAlignment.Centered, DynamicTextColorStyle.Tinted, text: number);
        // The two faces lie in the same place, and showing one while hiding the other switches the
        // look. A new button starts with the faint one.
        return Part($"m_Level{level}Button",
            [
                new LessonPlanLevelButton(),
                new Button(),
                new HitArea(),
                new StateTint { PressedScale = .94f },
                new LayoutElement { MinWidth = LevelButtonSize, MinHeight = LevelButtonSize },
            ],
            WhiteFocusFrame(10_000),
            Filling("m_Inactive", [faint], Filling("number", onFaint)),
            Filling("m_Active", [Disc(Color.White)], Filling("number", onWhite)).Hidden());
    }
}
