namespace Norvi.ContentBuilder;

/// <summary>Something that a person must put right in the sources, tools or pack; the message says where and what.</summary>
public sealed class ContentFault(string message, Exception? inner = null) : Exception(message, inner)
{
    public ContentFault(string file, int row, string reason) : this($"{file}, row {row}: {reason}") { }
}
