/*
 * Defines the composite keys and the values for review results and progress counts. Keys compare
 * by their items, so a newly built key finds an entry stored under an equal one. For JSON,
 * StoredForm makes a KeyConverter for the key class, which turns the items into one string and
 * back, because a JSON member name can only be a string. PhraseResults holds what was said of one
 * phrase, and Progress counts marks up to a fixed total.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Norvi.util.video;

// The keys and values of the tables that a review is kept in.
public sealed partial class VideoPhraseTool
{
    /// <summary>A key that is equal to every other with the same items.</summary>
    public class Tuple(params object?[] contents)
    {
        /// <summary>
        /// The spread copies the array, so a caller that later changes its own array does not alter
        /// the key.
        /// </summary>
        private readonly object?[] mContents = [.. contents];

        public object? GetItem(int i) => mContents[i];

        /// <summary>
        /// The hash follows the items, so a key must not be changed while it is in a dictionary:
        /// lookups would no longer find it.
        /// </summary>
        public void SetItem(int i, object? obj) => mContents[i] = obj;

        /// <summary>
        /// Items are compared in order, and the classes of the two keys play no part. A boxed
        /// Language does not equal a boxed int of the same number, so ItemOf has to restore the
        /// enum.
        /// </summary>
        public override bool Equals(object? obj) => obj is Tuple other && mContents.SequenceEqual(other.mContents);

        /// <summary>
        /// The order of the items counts, and a null adds 0: a key with one null item gives 17 * 23
        /// + 0 = 391. Overflow wraps round instead of throwing.
        /// </summary>
        public override int GetHashCode() => mContents.Aggregate(17, (hash, item) => unchecked(hash * 23 + (item?.GetHashCode() ?? 0)));

        /// <summary>In a stored table a key is the name of a member: its items as a JSON array, languages by their numbers.</summary>
        protected sealed class StoredForm : JsonConverterFactory
        {
            public override bool CanConvert(Type typeToConvert) => typeToConvert.IsAssignableTo(typeof(Tuple));

            public override JsonConverter CreateConverter(Type typeToConvert, JsonSerializerOptions options) =>
                (JsonConverter)Activator.CreateInstance(typeof(KeyConverter<>).MakeGenericType(typeToConvert))!;
        }

        private sealed class KeyConverter<T> : JsonConverter<T> where T : Tuple
        {
            /// <summary>
            /// The constructor's parameters give the number, order and types of the items. A key
            /// class therefore needs exactly one public constructor, with its parameters in item
            /// order; with a second one, Single throws.
            /// </summary>
            private readonly Type[] itemTypes = [.. typeof(T).GetConstructors().Single().GetParameters().Select(parameter => parameter.ParameterType)];

            public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
            {
                var items = JsonSerializer.Deserialize<JsonElement[]>(reader.GetString()!);
                if (items?.Length != itemTypes.Length) throw new JsonException($"A key needs {itemTypes.Length} items.");
                return (T)Activator.CreateInstance(typeof(T), [.. items.Zip(itemTypes, ItemOf)])!;
            }

            public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
                Read(ref reader, typeToConvert, options);

            public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => writer.WriteStringValue(TextOf(value));

            public override void WriteAsPropertyName(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
                writer.WritePropertyName(TextOf(value));

            /// <summary>
            /// Handles languages and texts only. An item of another type would need its own case
            /// here, as it would be read as a string.
            /// </summary>
            private static object ItemOf(JsonElement item, Type type) =>
                type == typeof(Language) ? (Language)item.GetInt32() : item.GetString() ?? throw new JsonException("A key lacks a text.");

            /// <summary>
            /// With languages numbered 3 and 1, topic ab and phrase k, the text is [3,1,"ab","k"].
            /// Renumbering Language would make keys already stored stand for other languages.
            /// </summary>
            private static string TextOf(T key) =>
                JsonSerializer.Serialize(Array.ConvertAll(key.mContents, item => item is Language language ? (int)language : item));
        }
    }

    [JsonConverter(typeof(StoredForm))]
    public sealed class Tuple<T1, T2>(T1 item1, T2 item2) : Tuple(item1, item2);

    [JsonConverter(typeof(StoredForm))]
    public sealed class Tuple<T1, T2, T3>(T1 item1, T2 item2, T3 item3) : Tuple(item1, item2, item3);

    /// <summary>A phrase of a topic, as it is reviewed in one language against another.</summary>
    [JsonConverter(typeof(StoredForm))]
    public sealed class PhraseInfo(Language lang, Language source, string topicCode, string phraseKey)
        : Tuple(lang, source, topicCode, phraseKey), IComparable<PhraseInfo>
    {
        public Language Language { get => (Language)GetItem(0)!; set => SetItem(0, value); }
        public Language SourceLangauge { get => (Language)GetItem(1)!; set => SetItem(1, value); }
        public string TopicCode { get => (string)GetItem(2)!; set => SetItem(2, value); }
        public string PhraseKey { get => (string)GetItem(3)!; set => SetItem(3, value); }

        /// <summary>By target language, topic and key.</summary>
        public int CompareTo(PhraseInfo? other)
        {
            // A null sorts before any phrase. The source language is not compared, so two phrases
            // that differ only in it give 0 here although Equals tells them apart.
            if (other is null) return 1;
            if (Language != other.Language) return Language < other.Language ? -1 : 1;
            var byTopic = string.Compare(TopicCode, other.TopicCode, StringComparison.CurrentCulture);
            return byTopic != 0 ? byTopic : string.Compare(PhraseKey, other.PhraseKey, StringComparison.CurrentCulture);
        }
    }

    /// <summary>What the reviewer said of a phrase, with the texts that were on screen.</summary>
    public sealed class PhraseResults(string? comment, string? targetPhrase, string? sourcePhrase, bool? isCorrect)
    {
        /// <summary>Null while it has no mark.</summary>
        public bool? IsCorrect { get; private set; } = isCorrect;

        /// <summary>
        /// The private setters leave System.Text.Json only the constructor for filling in the
        /// comment and the mark. It matches parameters to properties by name, so rename both
        /// together.
        /// </summary>
        public string? Comment { get; private set; } = comment;
        public string? TargetPhrase { get; set; } = targetPhrase;
        public string? SourcePhrase { get; set; } = sourcePhrase;

        public void MarkCorrect(bool isCorrect) => IsCorrect = isCorrect;

        public void SetComment(string comment) => Comment = comment;
    }

    /// <summary>How many of something are marked.</summary>
    public sealed class Progress(int numerator, int denominator)
    {
        public int Numerator { get; private set; } = numerator;
        public int Denominator { get; } = denominator;

        [JsonIgnore]
        public bool Complete => Numerator == Denominator;

        /// <summary>
        /// Stops at the total: 4/5 becomes 5/5 and then stays 5/5. A count of 0/0 is complete from
        /// the start.
        /// </summary>
        public void Increment() => Numerator = Math.Min(Numerator + 1, Denominator);

        public override string ToString() => $"{Numerator}/{Denominator}";
    }
}
