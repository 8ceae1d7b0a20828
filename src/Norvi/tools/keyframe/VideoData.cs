namespace Norvi.app.activities.debug;

/// <summary>When who speaks in the three videos of one recording. Times are milliseconds from a video's start, and nobody has checked them.</summary>
public sealed class VideoData
{
    /// <summary>What all sections have: the narrator speaks until the first actor does.</summary>
    public interface Marker
    {
        int ID { get; set; }
        int NarratorStart { get; set; }
        int Actor1Start { get; set; }
        int Actor1Stop { get; set; }

        /// <summary>Only carried from file to file.</summary>
        string? Banned { get; set; }
    }

    public string? ID { get; set; }
    public Phrase[]? Phrases { get; set; }
    public Dialogue[]? Dialogues { get; set; }
    public Question[]? Questions { get; set; }

    /// <summary>By their numbers. Markers with the same one stay in their order.</summary>
    public void SortMarkers()
    {
        (Phrases, Dialogues, Questions) = (Sorted(Phrases), Sorted(Dialogues), Sorted(Questions));

        static T[]? Sorted<T>(T[]? markers) where T : Marker => markers?.OrderBy(marker => marker.ID).ToArray();
    }

    /// <summary>A section of the phrase video.</summary>
    public sealed class Phrase : Section;

    /// <summary>A section of the dialogue video, in which a second actor answers.</summary>
    public sealed class Dialogue : Section
    {
        public int Actor2Start { get; set; }
        public int Actor2Stop { get; set; }
    }

    /// <summary>A section of the question video.</summary>
    public sealed class Question : Section
    {
        public int Type { get; set; }
        public int Answer { get; set; }
    }

    public abstract class Section : Marker
    {
        public int ID { get; set; }
        public int NarratorStart { get; set; }
        public int Actor1Start { get; set; }
        public int Actor1Stop { get; set; }
        public string? Banned { get; set; }
    }
}
