/*
 * Two scopes that change shared state in the constructor and change it back in Dispose, so they
 * suit a using statement. Nested frame rate scopes must end in reverse order, because each one
 * writes back the values it found on entry.
 */
namespace Norvi.util.framerate;

/// <summary>Another frame rate for as long as it is not disposed.</summary>
public readonly struct TemporaryFrameRate : IDisposable
{
    public TemporaryFrameRate(int temporaryTargetFrameRate, int temporaryVSyncFrames)
    {
        // Must be read before the writes to App below, or the values to go back to would be lost.
        TargetFrameRate = App.TargetFrameRate;
        VSyncFrames = App.VSyncFrames;
        TemporaryTargetFrameRate = temporaryTargetFrameRate;
        TemporaryVSyncFrames = temporaryVSyncFrames;
        App.TargetFrameRate = temporaryTargetFrameRate;
        App.VSyncFrames = temporaryVSyncFrames;
    }

    public int TargetFrameRate { get; }
    public int VSyncFrames { get; }
    public int TemporaryTargetFrameRate { get; }
    public int TemporaryVSyncFrames { get; }

    public void Dispose()
    {
        App.TargetFrameRate = TargetFrameRate;
        App.VSyncFrames = VSyncFrames;
    }

    public override string ToString() =>
        $"Target Frame Rate: {TargetFrameRate}\nTemporary Target Frame Rate: {TemporaryTargetFrameRate}\n" +
        $"VSyncFrames {VSyncFrames}\nTemporary VSyncFrames {TemporaryVSyncFrames}";
}

/// <summary>Takes an object out of the scene's work until it is disposed.</summary>
public sealed class TemporaryInactive : IDisposable
{
    private SceneObject? parent;

    public TemporaryInactive(SceneObject? parent)
    {
        this.parent = parent;
        if (parent is not null) parent.ActiveSelf = false;
    }

    public void Dispose()
    {
        // An object that died in the meantime is left alone. Clearing the field makes a second
        // call do nothing.
        if (parent is { Alive: true }) parent.ActiveSelf = true;
        parent = null;
    }
}
