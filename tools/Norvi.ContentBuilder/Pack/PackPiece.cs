namespace Norvi.ContentBuilder.Pack;

/// <summary>
/// A part of the pack that is made as a whole. It knows what shapes it and which files it has before it is made,
/// so that a piece whose inputs have not changed is kept as it is.
/// </summary>
public abstract class PackPiece
{
    /// <summary>Its name in the ledger.</summary>
    public abstract string Name { get; }

    /// <summary>
    /// The application's version, if it keeps a copy of the files until it has another one: whoever has the program sees a change
    /// only then. Empty for all other pieces.
    /// </summary>
    public virtual string Release => "";

    /// <summary>Everything that shapes the files. A change of the recipe itself goes in here as a new number.</summary>
    public abstract IEnumerable<string> Inputs { get; }

    /// <summary>Its files below the pack's folder, with "/" between folders.</summary>
    public abstract IEnumerable<string> Files(int version);

    /// <summary>Makes the files below a folder.</summary>
    public abstract Task Make(int version, string folder);

    public static void Write(string folder, string file, byte[] bytes)
    {
        var path = Path.Combine(folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes);
    }
}
