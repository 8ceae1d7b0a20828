/*
 * Checks the plan behind a lesson path without any screen: scores written as short text are parsed
 * by PlanOf, and the resulting steps are turned back into text, once for their kind and once for
 * their timing.
 */
using System.Globalization;
using Norvi.app.activities.browse;

namespace Norvi.Tests.Screens;

public sealed class LessonPathPlanTests
{
    /// <summary>Levels are parted by "|". P padding, N number, - segment, T topic, S spacer.</summary>
    [Theory]
    [InlineData("", -1, false, "PP")]
    [InlineData("1:0", 0, false, "PN-TP")]
    [InlineData("1:1,0.8,0.5,0", 2, true, "PN-T-T-T-TP")]
    [InlineData("2:0.7|1:0.69", 0, true, "PN-TSN-TP")]
    [InlineData("1:0.7,1|2:0.9", 2, false, "PN-T-TSN-TP")]
    [InlineData("1:0,0,0,0|2:0,0,0|3:0,0", 0, false, "PN-T-T-T-TSN-T-T-TSN-T-TP")]
    public void Scores_make_a_path(string levels, int active, bool isBegun, string elements)
    {
        var plan = PlanOf(levels);
        // The enum value is the index into this string, so the letters must stand in the order of
        // PathElement.
        Assert.Equal(elements, string.Concat(plan.Steps.Select(step => "PN-TS"[(int)step.Element])));
        // Topics are counted from 0 across levels in order of their number. In "2:0.7|1:0.69"
        // level 1 comes first and 0.69 falls short of completion, so topic 0 is active and begun.
        Assert.Equal((active, isBegun), (plan.ActiveTopic, plan.IsBegun));
    }

    /// <summary>Delays are counted in steps of time; what never fills has none.</summary>
    [Theory]
    [InlineData("1:1,0.8,0.5,0", 0.275f, "N3/2 -4 T5/3 -6 T7/3 -8 T9/3 - T11/3", 14)]
    [InlineData("1:1,1|2:0,0", 0.275f, "N3/2 -4 T5/3 -6 T7/3 N8/2 -9 T10/3 - T12/3", 14)]
    [InlineData("1:0|2:0", 0.525f, "N3/2 -4 T5/3 N - T8/3", 10)]
    [InlineData("1:0.7", 1.025f, "N3/2 -4 T5/3", 10)]
    public void The_path_fills_step_by_step_up_to_the_active_topic(string levels, float timeStep, string timeline, int intro)
    {
        var plan = PlanOf(levels);
        Assert.Equal(timeStep, plan.TimeStep, 5);
        Assert.Equal(intro, plan.IntroDuration / timeStep, 3);
        // Padding and spacers are left out, as the timeline does not list them.
        var moving = plan.Steps.Where(step => step.Element is PathElement.LevelNumber or PathElement.Segment or PathElement.Topic);
        Assert.Equal(timeline, string.Join(' ', moving.Select(Describe)));

        string Describe(PathStep step)
        {
            var name = "PN-TS"[(int)step.Element].ToString();
            if (step.Duration == 0) return name;
            // Rounding removes float errors: with a step of 0.275, a delay of 0.825 and a duration
            // of 0.55 give N3/2.
            var (delay, duration) = (MathF.Round(step.Delay / timeStep), MathF.Round(step.Duration / timeStep));
            return duration == 1 ? $"{name}{delay}" : $"{name}{delay}/{duration}";
        }
    }

    private static LessonPathPlan PlanOf(string levels)
    {
        // Dropping empty entries turns "" into a plan without levels.
        return new LessonPathPlan(levels.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(LevelOf));

        static KeyValuePair<int, float[]> LevelOf(string level)
        {
            var (number, scores) = (level.Split(':')[0], level.Split(':')[1].Split(','));
            // The invariant culture keeps "0.8" readable on machines that write decimals with a
            // comma.
            return KeyValuePair.Create(int.Parse(number), scores.Select(score => float.Parse(score, CultureInfo.InvariantCulture)).ToArray());
        }
    }
}
