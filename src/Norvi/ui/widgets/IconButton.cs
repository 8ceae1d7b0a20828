using System.Numerics;

namespace Norvi.app.ui;

/// <summary>A round button with a symbol. It can show that its sound is playing, and swell to be noticed.</summary>
public sealed class IconButton : Component, IPointerDown, IPointerUp
{
    public const string BUTTON_ANIM_IDLE = "Idle";
    public const string BUTTON_ANIM_IN = "AudioAnim_IN";
    public const string BUTTON_ANIM_OUT = "AudioAnim_OUT";

    public const float UnusableAlpha = 0.4f;

    private const float BounceHeight = 0.2f;
    private const float BounceSpeed = 10;

    private Button? button;
    private bool bounceAnimate;
    private double animationStartTime;

    [Part(Optional = true)] private readonly Image? m_Icon = null;

    /// <summary>The play symbol, beside the icon or in its place.</summary>
    [Part(Optional = true)] private readonly Image? playIcon = null;

    /// <summary>The symbol as it is while the sound plays.</summary>
    [Part(Optional = true)] private readonly Image? playingIcon = null;

    /// <summary>Covers the button while its sound plays.</summary>
    [Part(Optional = true)] private readonly SceneObject? playing = null;

    /// <summary>The white ground of a badge, through which the disc must not shine.</summary>
    [Part(Optional = true)] private readonly Panel? badge = null;

    public event Action? OnDown;
    public event Action? OnUp;

    public Button Button => button ??= Object.Find<Button>(inactiveToo: true)
        ?? throw new InvalidOperationException($"{Object.Name} has nothing to press.");

    /// <summary>Whether a press sounds.</summary>
    public bool ButtonTapAudio { get; set; }

    public void AllowButtonAudio(bool allow) => ButtonTapAudio = allow;

    public void SetSprite(Sprite? sprite)
    {
        if (sprite is null)
        {
            Log.Message("Sprite was NULL!");
            return;
        }
        foreach (var icon in (Image?[])[m_Icon ?? playIcon, playingIcon])
        {
            if (icon is null) continue;
            icon.Enabled = true;
            icon.Sprite = sprite;
        }
    }

    /// <summary>Names the button, and gives it a symbol of the interface.</summary>
    public IconButton SetUp(string name, string symbol)
    {
        Object.Name = name;
        SetSprite(SpriteAssets.UIAssets?.Find(symbol));
        return this;
    }

    /// <summary>The disc of a button that can't be used fades. Its white symbols, and that its sound plays, are seen as clearly as ever.</summary>
    public void SetInteractable(bool interactable)
    {
        Button.Interactable = interactable;
        foreach (var disc in Button.Object.FindAll<Panel>(inactiveToo: true))
        {
            if (disc == badge || (playing is not null && disc.Object.IsBelow(playing))) continue;
            disc.Tint = Color.White.WithAlpha(interactable ? 1 : UnusableAlpha);
        }
    }

    /// <summary>Starts one of the three animations. When a sound starts or ends, the symbols can change their colour with it.</summary>
    public void PlayAnimation(string animationName, bool colorIcon, bool colorGraphic)
    {
        var animator = Get<Animator>() is { IsActive: true } active ? active : null;
        // A symbol that kept the colour of its disc could not be seen.
        var color = animationName == BUTTON_ANIM_IN && animator is not null ? ColourSwitcher.CurrentColor : Color.White;
        if (colorIcon && m_Icon is not null) m_Icon.Color = color;
        if (colorGraphic && playIcon is not null) playIcon.Color = color;
        animator?.SetTrigger(animationName);
    }

    public void StartBounceAnimation()
    {
        if (bounceAnimate) return;
        (bounceAnimate, animationStartTime) = (true, Clock.Now);
    }

    public void StopBounceAnimation()
    {
        if (!bounceAnimate) return;
        bounceAnimate = false;
        Rect.Scale = Vector2.One;
    }

    public void OnPointerDown(PointerEvent e)
    {
        if (!Button.Enabled) return;
        Guard.Tell(OnDown, handler => handler(), Origin(nameof(OnDown)));
        if (ButtonTapAudio) AudioManager.PlayInterfaceSound(AudioPlaybackController.ButtonTap);
    }

    public void OnPointerUp(PointerEvent e)
    {
        if (Button.Enabled) Guard.Tell(OnUp, handler => handler(), Origin(nameof(OnUp)));
    }

    protected override void OnUpdate()
    {
        if (!bounceAnimate) return;
        var swing = (float)Math.Sin(BounceSpeed * (Clock.Now - animationStartTime));
        Rect.Scale = new Vector2(1 + BounceHeight * Math.Clamp(swing, 0, 1));
    }
}
