/*
 * Tests run in a fixed order and the first failure decides the result, which callers read as
 * combined flags.
 */
namespace Norvi.util;

/// <summary>Checks a new password that was typed twice.</summary>
public static class Validation
{
    public const int MINIMUM_PASSWORD_LENGTH = 6;

    /// <summary>A failure comes with its one reason.</summary>
    [Flags]
    public enum PasswordValidationStatus
    {
        None = 0,
        Success = 1,
        Fail = 2,
        NullValue = 4,
        NotEqual = 8,
        TooShort = 16,
    }

    /// <summary>
    /// "abc" with "abd" gives Fail and NotEqual (10), though it is also too short; "abc" twice
    /// gives Fail and TooShort (18). Test for the Fail bit, not for equality with it.
    /// </summary>
    public static PasswordValidationStatus ValidatePasswords(string? password, string? repetition)
    {
        if (string.IsNullOrEmpty(password)) return PasswordValidationStatus.Fail | PasswordValidationStatus.NullValue;
        if (password != repetition) return PasswordValidationStatus.Fail | PasswordValidationStatus.NotEqual;
        if (password.Length < MINIMUM_PASSWORD_LENGTH) return PasswordValidationStatus.Fail | PasswordValidationStatus.TooShort;
        return PasswordValidationStatus.Success;
    }
}
