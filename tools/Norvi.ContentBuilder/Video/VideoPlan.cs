using Norvi.ContentBuilder.Sound;
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder.Video;

/// <summary>The two videos of a topic.</summary>
public enum VideoKind
{
    Phrase,
    Dialogue,
}

/// <summary>Somebody speaks; times in milliseconds from the start of the video.</summary>
public sealed record Line(Phrase Phrase, Speaker Speaker, Recording Recording, int Start, int End);

/// <summary>One phrase, or a question with its answer.</summary>
public sealed record Scene(string Key, int Start, IReadOnlyList<Line> Lines);

/// <summary>What happens when in a video.</summary>
public sealed record VideoPlan(IReadOnlyList<Scene> Scenes, int Length)
{
    /// <summary>Every time is a whole number of frames, so that pictures change exactly then.</summary>
    private const int Step = 100;

    private const int BeforeSpeech = 600, AfterSpeech = 150, BetweenLines = 400;

    /// <summary>The silent clip runs beside the learner's voice, which is seldom as quick as the actors.</summary>
    private const int AfterLastSpeech = 1000;

    /// <summary>Games show pictures from shortly before the next scene, so the old one stays a while.</summary>
    private const int AfterScene = 600;

    /// <param name="scenes">The lines of each scene in turn.</param>
    public static VideoPlan Of(IEnumerable<(Phrase Phrase, Speaker Speaker, Recording Recording)[]> scenes)
    {
        var planned = new List<Scene>();
        var time = 0;
        foreach (var spoken in scenes)
        {
            var start = time;
            var lines = new List<Line>();
            time += BeforeSpeech;
            foreach (var (phrase, speaker, recording) in spoken)
            {
                var isLast = lines.Count == spoken.Length - 1;
                var end = RoundUp(time + (recording.Seconds * 1000) + (isLast ? AfterLastSpeech : AfterSpeech));
                lines.Add(new Line(phrase, speaker, recording, time, end));
                time = end + BetweenLines;
            }

            planned.Add(new Scene(spoken[0].Phrase.SceneKey, start, lines));
            time += AfterScene - BetweenLines;
        }

        return new VideoPlan(planned, time);
    }

    private static int RoundUp(double milliseconds) => (int)Math.Ceiling(milliseconds / Step) * Step;
}
