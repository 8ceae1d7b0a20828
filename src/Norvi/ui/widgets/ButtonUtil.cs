namespace Norvi.app.ui;

/// <summary>Buttons that take a double click for one.</summary>
public static class ButtonUtil
{
    /// <returns>The listener, for whoever wants to remove it from the button.</returns>
    public static Action AddOnClickThrottled(this Button button, Action? action, float maxRate = ButtonThrottleToken.DefaultClickRate) =>
        button.AddOnClickThrottled(action, new ButtonThrottleToken(maxRate));

    /// <param name="button">Gets the listener.</param>
    /// <param name="action">What a press that counts does.</param>
    /// <param name="token">Shared by buttons of which only one should be pressed at a time.</param>
    public static Action AddOnClickThrottled(this Button button, Action? action, ButtonThrottleToken token)
    {
        button.Clicked += Press;
        return Press;

        void Press()
        {
            if (token.Ready()) action?.Invoke();
        }
    }
}
