namespace Norvi.app.ui;

/// <summary>The places of a screen on which the learner speaks: for a card, for a list, and three for controls in the footer.</summary>
public sealed class PhrasePracticePanel : Component
{
    [Part] private readonly Image TopButtonIcon = null!;

    [Part] public SceneObject ImageArea { get; private set; } = null!;

    /// <summary>Only the panel on which a phrase is chosen has one.</summary>
    [Part(Optional = true)] public SceneObject? ListArea { get; private set; }

    [Part] public SceneObject FooterControls { get; private set; } = null!;
    [Part] public SceneObject FooterTwo { get; private set; } = null!;
    [Part] public SceneObject FooterThree { get; private set; } = null!;
    [Part] public Button TopButton { get; private set; } = null!;

    /// <summary>Without a symbol there is no button.</summary>
    public void SetTopButtonSprite(Sprite? sprite)
    {
        TopButton.Object.ActiveSelf = sprite is not null;
        TopButtonIcon.Sprite = sprite;
    }

    public void AddTopButtonOnClickListener(Action listener) => TopButton.Clicked += listener;

    /// <summary>Lays the application's colour over the wallpaper, from 0, not at all, to 1.</summary>
    public void SetBackgroundTransparency(float alpha)
    {
        if (Get<ColourTintElement>() is not { } tint) return;
        tint.m_Alpha = alpha;
        // It takes its colour when it is enabled. The widgets on the panel are left alone.
        tint.Enabled = false;
        tint.Enabled = true;
    }
}
