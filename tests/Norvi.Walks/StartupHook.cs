using System.Reflection;
using Norvi.Walks;

/// <summary>The runtime calls this before a program's own start when DOTNET_STARTUP_HOOKS names this assembly.</summary>
internal static class StartupHook
{
    public static void Initialize()
    {
        // The build and the service inherit the variable too.
        if (Assembly.GetEntryAssembly()?.GetName().Name == "Norvi" && Environment.GetEnvironmentVariable(Lookout.Variable) is { } socket)
            Lookout.Start(socket);
    }
}
