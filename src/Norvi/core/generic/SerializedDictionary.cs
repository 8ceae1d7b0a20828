namespace Norvi.util.SerializedClasses;

/// <summary>Base of all maps that a scene holds as two lists.</summary>
public abstract class SerializedDictionary;

/// <summary>A map given as keys and values side by side.</summary>
public class SerializedDictionary<TKey, TValue> : SerializedDictionary where TKey : notnull
{
    public SerializedDictionary(TKey[]? keys = null, TValue[]? values = null)
    {
        var dictionary = new Dictionary<TKey, TValue>();
        for (var index = 0; index < (keys?.Length ?? 0); index++)
        {
            try
            {
                dictionary.Add(keys![index], values![index]);
            }
            catch (Exception fault)
            {
                PlatformDebug.VerboseError($"Adding to dictionary failed.\n{fault}");
            }
        }
        Dictionary = dictionary;
    }

    public IReadOnlyDictionary<TKey, TValue> Dictionary { get; }
}

/// <summary>The colour of each language.</summary>
public sealed class LanguageColorMap(Language[]? keys = null, Color[]? values = null) : SerializedDictionary<Language, Color>(keys, values);
