namespace Norvi.Engine;

/// <summary>Reads a stream to its end, unless it proves longer than allowed.</summary>
/// <param name="length">What the sender says that the length is, if he does.</param>
internal sealed class LimitedBody(Stream source, long? length, long limit)
{
    private const int Piece = 1 << 16;

    /// <summary>The whole body. One of known length is received where it stays.</summary>
    public async Task<byte[]> Read(CancellationToken cancellation)
    {
        Check(length ?? 0);
        var content = length == 0 ? [] : GC.AllocateUninitializedArray<byte>((int)(length ?? Piece));
        var filled = 0;
        while (true)
        {
            if (filled == content.Length)
            {
                if (length is not null) break;
                Array.Resize(ref content, (int)Math.Min(content.Length * 2L, Array.MaxLength));
            }
            var count = await source.ReadAsync(content.AsMemory(filled), cancellation);
            if (count == 0) break;
            filled += count;
            Check(filled);
        }
        if (filled < content.Length) Array.Resize(ref content, filled);
        return content;
    }

    /// <summary>Puts the body into a file, whole or not at all.</summary>
    public async Task Save(string path, CancellationToken cancellation)
    {
        Check(length ?? 0);
        using var file = new FileReplacement(path);
        var piece = new byte[Piece];
        for (long saved = 0; await source.ReadAsync(piece, cancellation) is > 0 and var count;)
        {
            Check(saved += count);
            file.Stream.Write(piece, 0, count);
        }
        file.Commit();
    }

    private void Check(long reached)
    {
        if (reached > limit) throw new InvalidDataException($"The reply is longer than {limit} bytes");
    }
}
