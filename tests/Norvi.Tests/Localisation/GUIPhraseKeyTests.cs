/*
 * Checks that phrase keys made from one text are the same shared object and compare by exact text,
 * also with plain strings, and that TranslatableWrapper calls its function anew for each
 * translation.
 */
using Norvi.app.ui.localization;

namespace Norvi.Tests.Localisation;

public sealed class GUIPhraseKeyTests
{
    [Fact]
    public void A_key_is_its_text()
    {
        var key = GUIPhraseKey.FromString("pk_ok");
        GUIPhraseKey? none = null;

        Assert.Same(GUIDictionaryKeys.PhraseKey_OK, key);
        Assert.Contains(key, GUIPhraseKey.KeyStash);
        Assert.True(key == "pk_ok" && "pk_ok" == key && key.Equals("pk_ok"));
        Assert.True(key != GUIPhraseKey.FromString("PK_OK") && key != "PK_OK" && !key.Equals(5));
        // Null may stand on either side: two nulls are equal, and null differs from any key or
        // string.
        Assert.True(none == (GUIPhraseKey?)null && none != key && key != none && none != "pk_ok");
        Assert.Throws<ArgumentNullException>(() => GUIPhraseKey.FromString(null!));
    }

    [Fact]
    public void A_ready_text_is_asked_for_each_time()
    {
        var count = 0;
        // The counter would expose a cached text as "1" twice.
        var text = new TranslatableWrapper(() => $"{++count}");

        Assert.Equal(("1", "2"), (text.Translate(), text.Translate()));
        Assert.Throws<NotImplementedException>(() => text.Translate(1));
        Assert.Throws<NullReferenceException>(() => new TranslatableWrapper((Func<string>)null!));
    }
}
