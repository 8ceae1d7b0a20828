/*
 * Loads the shipped sounds and checks that all achievement types lead to one and the same clip,
 * while a table without entries answers null instead of throwing.
 */
using Norvi.app.achievements;
using Norvi.app.audio;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Media;

[Collection(ApplicationTests.Name)]
public sealed class AchievementSoundsTests
{
    [Fact]
    public void Every_achievement_has_the_shipped_sound_and_a_type_without_an_entry_has_none()
    {
        using var run = new TestRun();
        var shipped = AchievementSounds.Load();
        var clip = Assert.Single(Enum.GetValues<AchievementType>().Select(type => shipped[type]).Distinct());
        Assert.Equal("Audio/SoundEffects/Achievement-Earned", clip!.Name);
        Assert.Null(new AchievementSounds([])[AchievementType.Answers_Correct_Total_1]);
    }
}
