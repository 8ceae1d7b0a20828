/*
 * Turns the text of a key-frame file into VideoData, and VideoData back into bytes. Read checks
 * the root and makes the three arrays through Markers, where Fill sets what all markers share and
 * the lambdas set the rest. Write goes the other way with Element and Text. The names of the
 * attributes stand in both directions, so a new one must be added to both, or a save loses it.
 */
using System.Text;
using System.Xml;
using System.Xml.Linq;
using System.Xml.Schema;
using static Norvi.app.activities.debug.VideoData;

namespace Norvi.app.activities.debug;

/// <summary>The format of key-frame files. Elements and attributes of other names are skipped, and not written back.</summary>
public static class VideoDataXml
{
    private const string RootName = "movieData";

    /// <param name="text">Decoded already, so that the encoding that it declares plays no part: older files name one that they don't have.</param>
    /// <exception cref="XmlException">It is no key-frame file, or has a document type definition.</exception>
    public static VideoData Read(string text)
    {
        // A document type definition makes the reader throw an XmlException, and without a
        // resolver nothing outside the text is fetched.
        using var reader = XmlReader.Create(new StringReader(text), new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null });
        var root = XDocument.Load(reader).Root!;
        // The name is compared with its namespace, so a movieData element in a default namespace
        // is refused too.
        if (root.Name != RootName) throw new XmlException($"The root element is not {RootName}.");
        return new VideoData
        {
            ID = (string?)root.Attribute("id"),
            Phrases = Markers("phrase", _ => new Phrase()),
            Dialogues = Markers("dialogue", item => new Dialogue { Actor2Start = Number(item, "actor2Start"), Actor2Stop = Number(item, "actor2Stop") }),
            Questions = Markers("question", item => new Question { Type = Number(item, "type"), Answer = Number(item, "answer") }),
        };

        // Takes direct children of the root in their order. Where there are none the array is
        // empty, not null.
        T[] Markers<T>(string name, Func<XElement, T> create) where T : Marker => [.. root.Elements(name).Select(item => Fill(create(item), item))];
    }

    /// <summary>The whole file: UTF-8 without a byte-order mark.</summary>
    public static byte[] Write(VideoData data)
    {
        // XElement leaves out null content and unfolds sequences, so a missing array or ID simply
        // adds nothing.
        var root = new XElement(
            RootName,
            new XAttribute(XNamespace.Xmlns + "xsi", XmlSchema.InstanceNamespace),
            new XAttribute(XNamespace.Xmlns + "xsd", XmlSchema.Namespace),
            Text("id", data.ID),
            data.Phrases?.Select(phrase => Element("phrase", phrase)),
            data.Dialogues?.Select(dialogue => Element("dialogue", dialogue, new("actor2Start", dialogue.Actor2Start), new("actor2Stop", dialogue.Actor2Stop))),
            data.Questions?.Select(question => Element("question", question, new("type", question.Type), new("answer", question.Answer))));
        using var file = new MemoryStream();
        // The writer is disposed before ToArray, since that flushes what it still holds; otherwise
        // the end of the file could be missing.
        using (var writer = XmlWriter.Create(file, new XmlWriterSettings { Encoding = new UTF8Encoding(false), Indent = true })) root.Save(writer);
        return file.ToArray();
    }

    private static T Fill<T>(T marker, XElement item) where T : Marker
    {
        marker.ID = Number(item, "id");
        marker.NarratorStart = Number(item, "narratorStart");
        marker.Actor1Start = Number(item, "actor1Start");
        marker.Actor1Stop = Number(item, "actor1Stop");
        marker.Banned = (string?)item.Attribute("banned");
        return marker;
    }

    /// <summary>
    /// A missing attribute counts as 0, and is written back as 0. "12.5" or "3000000000" raises an
    /// XmlException, which KeyframeFiles reports as an unreadable file instead of letting a
    /// FormatException or OverflowException through.
    /// </summary>
    private static int Number(XElement item, string name)
    {
        try
        {
            return (int?)item.Attribute(name) ?? 0;
        }
        catch (Exception fault) when (fault is FormatException or OverflowException)
        {
            throw new XmlException($"The {name} of a {item.Name} is no whole number.", fault);
        }
    }

    private static XElement Element(string name, Marker marker, params XAttribute[] ofItsKind) => new(
        name,
        new XAttribute("id", marker.ID),
        new XAttribute("narratorStart", marker.NarratorStart),
        new XAttribute("actor1Start", marker.Actor1Start),
        new XAttribute("actor1Stop", marker.Actor1Stop),
        ofItsKind,
        Text("banned", marker.Banned));

    /// <summary>
    /// Null leaves the attribute out, so one that was absent when the file was read stays absent.
    /// </summary>
    private static XAttribute? Text(string name, string? value) => value is null ? null : new XAttribute(name, value);
}
