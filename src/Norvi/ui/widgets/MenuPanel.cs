namespace Norvi.app.ui;

/// <summary>A page with a card in its middle, which grows with what is put into it.</summary>
public sealed class MenuPanel : Component
{
    /// <summary>The card.</summary>
    [Part] public SceneObject m_MenuPanel { get; private set; } = null!;

    /// <summary>Gives the card its width.</summary>
    [Part(Optional = true)] public DynamicLayoutElementVector2? m_DynamicVectorLayout { get; private set; }
}
