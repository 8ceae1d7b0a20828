namespace Norvi.app.video;

/// <summary>Called once for each section of a video: it has played to its end, or never will.</summary>
public delegate void ClipCompletedCallback(bool interrupted);

/// <summary>The first actor of a section has finished, or the section was interrupted, which is told even after that.</summary>
public delegate void ActorCompletedCallback(bool interrupted);
