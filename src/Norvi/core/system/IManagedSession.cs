namespace Norvi.app.system;

/// <summary>Why a learning-management session ends.</summary>
public enum ExitKind
{
    OK = 0,
    Error = 1,
    ApplicationQuit = 2,
}

/// <summary>A session that a learning-management system follows; it is told before the application ends.</summary>
public interface IManagedSession
{
    Task Exit(ExitKind kind);
}
