/*
 * Answers reads from a dictionary in memory, which the store's constructor fills from the file.
 * Numbers are stored as invariant text, so the system's language doesn't change how they are read
 * back. The first change arms a one-shot timer that saves on a pool thread; an explicit save and
 * the store's disposal run the same method. One lock guards the values and flags, a second one
 * lets a single writing run at a time.
 */
using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Norvi.Engine;

/// <summary>
/// Small settings of this device by name, kept in "preferences.json" of the data folder. Changes reach the disk a second later,
/// or with <see cref="Save"/>, or when the run ends.
/// </summary>
public static class Preferences
{
    private static readonly PerRun<PreferenceFile> State = new(() => new PreferenceFile(Path.Combine(Folders.Persistent, "preferences.json")));

    public static bool Has(string name) => State.Value.Get(name) is not null;

    public static string GetString(string name, string otherwise = "") => State.Value.Get(name) ?? otherwise;

    /// <summary>The number, or <paramref name="otherwise"/> when there is none or it is no whole number.</summary>
    public static int GetInt(string name, int otherwise = 0) =>
        int.TryParse(State.Value.Get(name), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    /// <summary>
    /// "1.5" gives 1.5 under any system language; "1,5" gives the fallback.
    /// </summary>
    public static float GetFloat(string name, float otherwise = 0) =>
        float.TryParse(State.Value.Get(name), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public static void Set(string name, string value) => State.Value.Set(name, value);
    public static void Set(string name, int value) => State.Value.Set(name, value.ToString(CultureInfo.InvariantCulture));
    public static void Set(string name, float value) => State.Value.Set(name, value.ToString(CultureInfo.InvariantCulture));

    public static void Remove(string name) => State.Value.Set(name, null);

    public static void Save() => State.Value.Save();

    private sealed class PreferenceFile : IDisposable
    {
        private static readonly TimeSpan WritingDelay = TimeSpan.FromSeconds(1);
        private static readonly JsonSerializerOptions Form = new() { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

        /// <summary>
        /// Guards the values and both flags. It is not held while the file is written, so reads and
        /// changes don't wait for the disk.
        /// </summary>
        private readonly Lock gate = new();
        /// <summary>
        /// Taken before the gate, never inside it. It spans copying and writing, so older content
        /// can't land on top of newer.
        /// </summary>
        private readonly Lock writing = new();
        private readonly string path;
        private readonly SortedDictionary<string, string> values;
        private readonly ITimer timer;
        private bool changed;

        /// <summary>The last writing failed: the next change, or the end of the run, tries again.</summary>
        private bool failed;

        public PreferenceFile(string path)
        {
            this.path = path;
            values = new SortedDictionary<string, string>(Load(), StringComparer.Ordinal);
            timer = Clock.Provider.CreateTimer(_ => Task.Run(Save), null, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
        }

        public string? Get(string name)
        {
            lock (gate) return values.GetValueOrDefault(name);
        }

        public void Set(string name, string? value)
        {
            lock (gate)
            {
                // Also ends the removal of a name that isn't there.
                if (values.GetValueOrDefault(name) == value) return;
                if (value is null) values.Remove(name);
                else values[name] = value;
                // Later changes don't push the moment back: those at 0 s and 0.4 s are both
                // written at about 1 s.
                if (!changed) timer.Change(WritingDelay, Timeout.InfiniteTimeSpan);
                changed = true;
            }
        }

        public void Save()
        {
            lock (writing)
            {
                byte[] content;
                lock (gate)
                {
                    if (!changed && !failed) return;
                    content = JsonSerializer.SerializeToUtf8Bytes(values, Form);
                    // Cleared together with taking the content: a change made during the writing
                    // sets its flag again and arms the timer anew.
                    changed = failed = false;
                }
                try
                {
                    SafeFile.Write(path, content);
                }
                catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
                {
                    // The timer isn't armed here, so a full disk doesn't cause a retry each
                    // second.
                    lock (gate) failed = true;
                    Log.Warning($"Preferences are not kept: {fault.Message}");
                }
            }
        }

        public void Dispose()
        {
            // The timer goes first; the save then waits for a writing under way and stores what is
            // left.
            timer.Dispose();
            Save();
        }

        private Dictionary<string, string> Load()
        {
            try
            {
                return JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(path)) ?? [];
            }
            catch (Exception fault) when (fault is FileNotFoundException or DirectoryNotFoundException)
            {
                // A first run has no file. Both exceptions are IOExceptions, so this clause must
                // precede the next one.
                return [];
            }
            catch (Exception fault) when (fault is JsonException or IOException or UnauthorizedAccessException)
            {
                // Must happen before the next save replaces the unreadable file.
                var kept = SafeFile.KeepDamaged(path) ? $" It is kept as {path}.damaged." : "";
                Log.Warning($"Preferences can't be read and start anew: {fault.Message}{kept}");
                return [];
            }
        }
    }
}
