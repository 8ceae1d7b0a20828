/*
 * Runs a bash script that makes the sound effects, and learns which files to expect by searching
 * the text of that same script, so the names are not listed a second time here.
 */
using System.Text.RegularExpressions;
using Norvi.ContentBuilder.Pack;

namespace Norvi.ContentBuilder.Sound;

/// <summary>The sounds of buttons and games, made by a script of their own.</summary>
public sealed partial class SoundPiece(Workplace place) : PackPiece
{
    private const string Folder = "Resources/Audio/SoundEffects";

    private readonly string script = place.Source("sounds", "make-sounds");

    public override string Name => "sounds";

    public override IEnumerable<string> Inputs => [File.ReadAllText(script)];

    /// <summary>
    /// A script line with "; save Click" promises Resources/Audio/SoundEffects/Click.wav; only
    /// names that begin with a capital are found.
    /// </summary>
    public override IEnumerable<string> Files(int version) =>
        SavedName().Matches(File.ReadAllText(script)).Select(match => $"{Folder}/{match.Groups[1].Value}.wav");

    public override Task Make(int version, string folder) => Tool.Run("bash", [script, Path.Combine(folder, Folder)]);

    [GeneratedRegex(@"; save ([A-Z][\w-]+)")]
    private static partial Regex SavedName();
}
