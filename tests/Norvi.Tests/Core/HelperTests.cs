/*
 * Checks two helpers, the comparison of a newly typed password with its repetition and the drawing
 * of a random subset, inside a TestRun of their own.
 */
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util;
using static Norvi.util.Validation.PasswordValidationStatus;

namespace Norvi.Tests.Core;

[Collection(ApplicationTests.Name)]
public sealed class HelperTests : IDisposable
{
    private readonly TestRun run = new();

    public void Dispose() => run.Dispose();

    /// <summary>
    /// A missing first password is reported as NullValue even when the second is given, while a
    /// missing second one counts as NotEqual.
    /// </summary>
    [Theory]
    [InlineData("", "", Fail | NullValue)]
    [InlineData(null, "secret", Fail | NullValue)]
    [InlineData("abcde", "abcdf", Fail | NotEqual)]
    [InlineData("secret", null, Fail | NotEqual)]
    [InlineData("abc", "abc", Fail | TooShort)]
    [InlineData("secret", "secret", Success)]
    public void A_new_password_is_checked(string? first, string? second, Validation.PasswordValidationStatus expected) =>
        Assert.Equal(expected, Validation.ValidatePasswords(first, second));

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0, 0)]
    [InlineData(2, 2)]
    [InlineData(9, 4)]
    public void A_random_subset_leaves_its_source_alone(int size, int expected)
    {
        Dice.Seed(1);
        int[] source = [1, 2, 3, 4];
        var subset = source.RandomSubset(size);
        // Counting distinct values shows that no element is drawn twice; sizes are limited to the
        // range from 0 to the length, so 9 gives 4.
        Assert.Equal(expected, subset.Distinct().Count());
        Assert.Subset(source.ToHashSet(), subset.ToHashSet());
        Assert.Equal([1, 2, 3, 4], source);
    }
}
