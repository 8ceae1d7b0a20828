namespace Norvi.app.ui;

/// <summary>Marks an object as the panel of a splash screen. It does nothing of its own.</summary>
public sealed class SplashPanel : Component;
