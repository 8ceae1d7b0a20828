namespace Norvi.app.ui;

/// <summary>Finds the font of a language's face; a face that the application does not have is drawn in the plain one.</summary>
internal static class TextFonts
{
    private static readonly PerRun<HashSet<FontFace>> Missed = new();
    private static readonly FontPair Plain = new(FontFace.NotoSans, Norvi.Engine.FontFace.NotoSans, "NotoSans", "NotoSans.ttf", 0);

    public static FontPair Find(FontFace face)
    {
        try
        {
            return FontManager.Instance?.GetFont(face) ?? Plain;
        }
        catch (KeyNotFoundException fault)
        {
            if (Missed.Value.Add(face)) Log.Warning($"{fault.Message} for {face}: its texts are drawn in {Plain.mFace}.");
            return Plain;
        }
    }
}
