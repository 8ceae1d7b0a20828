using Norvi.util.aicc;

namespace Norvi.util.web;

/// <summary>Handles the link that the application was opened with. So far it knows none.</summary>
public static class WebLinkHandler
{
    /// <summary>A link wants the learner to sign in with this identity provider.</summary>
    public static event Action<string> OnIDPLogin { add { } remove { } }

    /// <summary>A link has opened a learning-management session.</summary>
    public static event Action<ManagedSession> OnNewAICCSession { add { } remove { } }

    /// <summary>Whether a link has taken over the screen.</summary>
    public static Task<bool> CheckForWebLink() => Task.FromResult(false);
}
