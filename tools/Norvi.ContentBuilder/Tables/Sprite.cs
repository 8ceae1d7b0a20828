namespace Norvi.ContentBuilder.Tables;

/// <summary>A picture that the application looks up by name, and how to draw it.</summary>
public sealed record Sprite(TabRow Row)
{
    public string Name => Row[0];
    public string Kind => Row[1];

    /// <summary>What is laid over each other: PACKAGE:ICON, a file, or "tag XX".</summary>
    public string[] Layers => Row[2].Split(" + ");

    /// <summary>The colour behind a topic's picture or of a banner.</summary>
    public string? Ground => Option("ground");

    /// <summary>Width of the lines of an icon where it is not the usual 2.</summary>
    public string? Stroke => Option("stroke");

    /// <summary>The name below its folder.</summary>
    public string BareName => Name[(Name.IndexOf('/') + 1)..];

    public string Folder => Name[..(Name.IndexOf('/') + 1)];

    public static List<Sprite> ReadAll(Workplace place)
    {
        var sprites = TabTable.Read(place.Source("pictures", "sprites.tsv")).Skip(1).Select(row => new Sprite(row)).ToList();
        var names = new HashSet<string>();
        foreach (var sprite in sprites)
        {
            if (sprite.Row.Cells.Length < 3)
                throw sprite.Row.Fault("name, kind and source are needed");
            if (!names.Add(sprite.Name))
                throw sprite.Row.Fault($"{sprite.Name} stands there twice");
        }

        return sprites;
    }

    private string? Option(string name) => Row[3].StartsWith(name + " ") ? Row[3][(name.Length + 1)..] : null;
}
