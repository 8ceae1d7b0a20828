/*
 * Checks the static password validator, which keeps its last verdict in shared state, so each case
 * starts a fresh TestRun before validating.
 */
using Norvi.shared.core;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Shared;

[Collection(ApplicationTests.Name)]
public class NorviPasswordValidatorTests
{
    /// <summary>
    /// Five characters are too few, the comparison is case-sensitive, and an empty current password
    /// fails even when the new ones match.
    /// </summary>
    [Theory]
    [InlineData("old", "secret!", "secret!", true)]
    [InlineData("", "secret!", "secret!", false)]
    [InlineData("old", "five!", "five!", false)]
    [InlineData("old", "secret", "Secret", false)]
    [InlineData(null, null, null, false)]
    public void A_new_password_is_long_enough_and_typed_twice(string? current, string? first, string? second, bool valid)
    {
        using var run = new TestRun();
        Assert.False(NorviPasswordValidator.IsMatching);

        NorviPasswordValidator.ValidatePasswords(current, first, second);

        Assert.Equal(valid, NorviPasswordValidator.PasswordsValid);
    }
}
