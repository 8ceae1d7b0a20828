/*
 * Checks how URLArguments reads names and values from an address or a bare query, finds and
 * unpacks them, and writes them back. Query and fragment are both read; an address that is not
 * absolute gives no arguments.
 */
using System.Diagnostics;
using System.Globalization;
using Norvi.util.web;

namespace Norvi.Tests.Shared;

public class URLArgumentsTests
{
    /// <summary>
    /// The first of two equal names wins, after decoding: a%20b and a+b are the same. A piece
    /// counts only with exactly one equals sign, so a and c=1=2 drop out while =d stays with an
    /// empty name; broken escapes such as %zz stay as written.
    /// </summary>
    [Theory]
    [InlineData("https://host/x?lang=3&topic=abc", "lang=3 topic=abc")]
    [InlineData("https://host/x?a=1#a=2&b=3", "a=1 b=3")]
    [InlineData("https://host/?a%20b=1&a+b=2", "a b=1")]
    [InlineData("https://host/?x=%E2%82%AC&y=€", "x=€ y=€")]
    [InlineData("https://host/?a&b=&c=1=2&&=d&?e=f", "b= =d e=f")]
    [InlineData("https://host/?a=%&b=%zz&c=%00", "a=% b=%zz c=\0")]
    [InlineData("norvione://?id_token=t&code=c", "id_token=t code=c")]
    [InlineData("https://host/", "")]
    [InlineData("?lang=3", "")]
    [InlineData("not an address?a=1", "")]
    [InlineData("", "")]
    public void An_address_gives_its_arguments(string url, string expected)
    {
        Assert.Equal(expected, string.Join(' ', new URLArguments(url).Select(argument => $"{argument.Key}={argument.Value}")));
    }

    [Fact]
    public void A_query_alone_is_read_and_written()
    {
        Assert.Equal("?a=x+y&", URLArguments.ParseQuery("?a=x%20y").ToString());
        Assert.Equal("?", new URLArguments().ToString());
        Assert.Equal(
            "?%26=%3d%c3%a9%21%27~(*).-_&",
            new URLArguments([new KeyValuePair<string, string>("&", "=é!'~(*).-_")]).ToString());
    }

    [Fact]
    public void Names_are_found_in_other_cases_in_every_culture()
    {
        CultureInfo.CurrentCulture = new CultureInfo("tr-TR");
        var arguments = URLArguments.ParseQuery("aicc_sid=1&IDP=2&empty=");

        Assert.True(arguments.TryGetValue("AICC_SID", out var session));
        Assert.True(arguments.TryGetValue("idp", out var provider));
        Assert.Equal(("1", "2"), (session, provider));
        Assert.False(arguments.TryGetValue("other", out _));
        Assert.False(arguments.OnUnpack("empty", _ => Assert.Fail("There is nothing to unpack.")));
        Assert.True(arguments.OnUnpack("idp", int.Parse, out var number));
        Assert.Equal(2, number);
        // A failed call also resets number, here from 2 to 0.
        Assert.False(arguments.OnUnpack("other", int.Parse, out number));
        Assert.Equal(0, number);
    }

    [Fact]
    public void An_unreadable_address_is_logged_without_its_secrets()
    {
        using var lines = new StringWriter();
        using var listener = new TextWriterTraceListener(lines);
        // Trace listeners are shared by the whole process, hence the removal in finally.
        Trace.Listeners.Add(listener);
        try
        {
            _ = new URLArguments("unreadable address?token=secret#secret");
        }
        finally
        {
            Trace.Listeners.Remove(listener);
        }

        Assert.Contains("Invalid Uri: unreadable address\n ", lines.ToString());
        Assert.DoesNotContain("secret", lines.ToString());
    }
}
