/*
 * Feeds texts to VideoDataXml and looks at what comes back. One theory reads a text, sorts its
 * markers, writes it and compares the saved tree with an expected one; the other wants an
 * XmlException from Read, so a single bad value costs the whole file rather than one marker.
 */
using System.Text;
using System.Xml;
using System.Xml.Linq;
using Norvi.app.activities.debug;

namespace Norvi.Tests.Tools;

public sealed class VideoDataXmlTests
{
    private const string Times = "narratorStart='0' actor1Start='0' actor1Stop='0'";

    [Theory]
    [InlineData("<movieData/>", "<movieData/>")]
    [InlineData("<?xml version='1.0' encoding='utf-16'?><movieData id='é' other='1'><note/></movieData>", "<movieData id='é'/>")]
    [InlineData(
        "<movieData><phrase id='2' banned='B'/><phrase id='2' banned=''/><phrase id='1' narratorStart='-5' actor1Start='9' actor1Stop='3'/></movieData>",
        $"<movieData><phrase id='1' narratorStart='-5' actor1Start='9' actor1Stop='3'/><phrase id='2' {Times} banned='B'/><phrase id='2' {Times} banned=''/></movieData>")]
    [InlineData(
        "<movieData><question type='2' answer='3' banned='a&lt;&#10;b'/><dialogue actor2Stop='7'/><phrase/></movieData>",
        $"<movieData><phrase id='0' {Times}/><dialogue id='0' {Times} actor2Start='0' actor2Stop='7'/>"
        + $"<question id='0' {Times} type='2' answer='3' banned='a&lt;&#10;b'/></movieData>")]
    public void A_file_is_saved_sorted_and_grouped_for_any_reader(string text, string expected)
    {
        // In the last case question, dialogue and phrase come back as phrase, dialogue, question,
        // with missing numbers filled in as 0. In the case before it the ids 2, 2, 1 become 1, 2,
        // 2, and banned 'B' stays ahead of the empty one.
        var data = VideoDataXml.Read(text);
        data.SortMarkers();
        var file = VideoDataXml.Write(data);
        Assert.StartsWith("<?xml version=\"1.0\" encoding=\"utf-8\"?>", Encoding.UTF8.GetString(file), StringComparison.Ordinal);
        var saved = XDocument.Load(new MemoryStream(file)).Root!;
        // The trees are compared as text, so a namespace declaration on the saved root would fail
        // the test though the data is equal.
        saved.Attributes().Where(attribute => attribute.IsNamespaceDeclaration).Remove();
        Assert.Equal(XElement.Parse(expected).ToString(), saved.ToString());
    }

    /// <summary>
    /// The number 2147483648 is one more than an int can hold.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("<movieData>")]
    [InlineData("<MovieData/>")]
    [InlineData("<movieData><phrase narratorStart='1.5'/></movieData>")]
    [InlineData("<movieData><dialogue actor2Start='abc'/></movieData>")]
    [InlineData("<movieData><question answer='2147483648'/></movieData>")]
    [InlineData("<!DOCTYPE movieData [<!ENTITY name 'x'>]><movieData id='&name;'/>")]
    public void What_is_no_key_frame_file_is_refused_whole(string text) => Assert.Throws<XmlException>(() => VideoDataXml.Read(text));
}
