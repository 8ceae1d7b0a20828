namespace Norvi.shared.core;

/// <summary>The rules for passwords on the pages for signing up and for settings.</summary>
public static class NorviPasswordValidator
{
    public const int MIN_PASSWORD_LENGTH = 6;

    private static readonly PerRun<Outcome> Last = new();

    /// <summary>These three tell about the passwords of the last <see cref="ValidatePasswords"/>.</summary>
    public static bool IsCurrentPasswordEmpty => Last.Value.CurrentIsEmpty;

    public static bool IsMinLengthMet => Last.Value.IsLongEnough;
    public static bool IsMatching => Last.Value.IsMatching;

    public static bool PasswordsValid => !IsCurrentPasswordEmpty && IsMinLengthMet && IsMatching;

    public static void ValidatePasswords(string? currentPass, string? newPass, string? confirmNewPass)
    {
        var outcome = Last.Value;
        outcome.CurrentIsEmpty = string.IsNullOrEmpty(currentPass);
        outcome.IsLongEnough = Validate(newPass);
        outcome.IsMatching = newPass == confirmNewPass;
    }

    public static bool Validate(string? password) => password?.Length >= MIN_PASSWORD_LENGTH;

    /// <summary>A password may hold every character that can be typed.</summary>
    public static char ValidatePasswordInput(string text, int charIndex, char addedChar) => addedChar;

    private sealed class Outcome
    {
        public bool CurrentIsEmpty { get; set; }
        public bool IsLongEnough { get; set; }
        public bool IsMatching { get; set; }
    }
}
