namespace Norvi.app.assetmanagement;

/// <summary>How far the loading of a topic has come: its bundles by their sizes, and the extraction.</summary>
internal sealed class LoadingProgress
{
    private const float ExtractionWeighting = 0.3f;

    public float Common { get; set; }
    public float Language { get; set; }
    public float Extraction { get; set; }

    /// <summary>The sizes of the bundles. While they are not known, a language's is taken for nine times as large.</summary>
    public (float Common, float Language) Sizes { get; set; } = (1, 9);

    /// <summary>From 0 to 1.</summary>
    public float Total =>
        (Common * Sizes.Common + Language * Sizes.Language) / (Sizes.Common + Sizes.Language) * (1 - ExtractionWeighting)
        + Extraction * ExtractionWeighting;
}
