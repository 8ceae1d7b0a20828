using Topic = Norvi.app.topics.Topic;

namespace Norvi.util.aicc;

/// <summary>The way of a managed session through the screens: to its kiosk, back there after each game, and out at its end.</summary>
public sealed class ManagedPath
{
    private readonly TopicKioskLayout kiosk;

    public ManagedPath(ManagedSession session, Language language, Topic topic)
    {
        kiosk = new TopicKioskLayout(new ForcedFunction(SwitchToKiosk), session, language, topic);
        session.OnExit += OnSessionExit;
    }

    /// <summary>Says that there is no session, with a button that leads to the ordinary home screen.</summary>
    public static Task SwitchToFailure() =>
        ActivityManager.SwitchToActivity<SplashActivity, SplashLayout>(SplashLayout.Fail(GUIDictionaryKeys.PhraseKey_SessionEnded), null);

    public static void OnSessionExit(ExitKind kind)
    {
        if (kind == ExitKind.Error) SwitchToFailure().RunWithoutAwait();
        // Whoever asked to quit does so.
        if (kind != ExitKind.OK) return;
        if (Device.Facts.Platform == DevicePlatform.Other) Show(new TopicKioskLayout()).RunWithoutAwait();
        else App.RequestQuit();
    }

    /// <param name="onSwitchToTopic">Told when the kiosk is there.</param>
    public async Task SwitchToKiosk(Action<Language, Topic>? onSwitchToTopic)
    {
        await Show(kiosk);
        onSwitchToTopic?.Invoke(kiosk.Language, kiosk.Topic!);
    }

    public void SwitchToKiosk() => Show(kiosk).RunWithoutAwait();

    private static Task Show(TopicKioskLayout layout) => ActivityManager.SwitchToActivity<TopicKioskActivity, TopicKioskLayout>(layout, null);
}
