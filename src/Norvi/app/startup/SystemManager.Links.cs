namespace Norvi.app.system;

// Links that arrive while the application runs are handled one after another, in the order in which they came.
public sealed partial class SystemManager
{
    private Task linkCheck = Task.CompletedTask;
    private int linkHolds;

    /// <summary>There is a screen to leave, and the next one can be built.</summary>
    private bool CanFollowLink =>
        linkHolds == 0
        && GUILang.Ready
        && TopicManager.Status is TopicManagerStatus.Initialized or TopicManagerStatus.Failed
        && ActivityManager.CurrentActivity is { Refresh: null or { IsCompleted: true } };

    /// <summary>Leaves the links to the start, which takes one at its own moment, until the result is disposed.</summary>
    internal IDisposable HoldLinks() => new LinkHold(this);

    private void ListenForLinks()
    {
        WindowsLinkHandler.LinkArrived += () =>
        {
            // A check that is under way finds this link too.
            if (linkCheck.IsCompleted) linkCheck = CheckForNewWebLink();
        };
        WindowsLinkHandler.Start();
    }

    private async Task CheckForNewWebLink()
    {
        while (WindowsLinkHandler.HasLink)
        {
            // The web view hears of a link that leads back from its page, and tells who waits, before the link is followed.
            await Frame.Next;
            await TaskUtility.WaitUntil(() => CanFollowLink);
            try
            {
                await WebLinkHandler.HandleWebLink(WindowsLinkHandler.CheckForLink());
            }
            catch (Exception fault)
            {
                Log.Exception(fault, "following a link");
            }
        }
    }

    private sealed class LinkHold : IDisposable
    {
        private readonly SystemManager root;

        public LinkHold(SystemManager root) => (this.root = root).linkHolds++;

        public void Dispose() => root.linkHolds--;
    }
}
