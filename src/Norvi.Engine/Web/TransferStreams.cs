/*
 * Counts the bytes of a transfer as they pass, in both directions. HttpTransfer gives each class a
 * callback that updates its counter and touches the TransferWatch, so a body that keeps moving is
 * not ended for silence. UploadContent reports the total sent so far, while DownloadStream reports
 * only the length of the latest read, which the callback adds up.
 */
using System.Net;

namespace Norvi.Engine;

/// <summary>A request's body, sent from where it lies. Tells how many bytes have gone.</summary>
internal sealed class UploadContent(byte[] body, Action<long> sent) : HttpContent
{
    private const int Piece = 1 << 16;

    protected override Task SerializeToStreamAsync(Stream stream, TransportContext? context) =>
        SerializeToStreamAsync(stream, context, CancellationToken.None);

    protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context, CancellationToken cancellation)
    {
        // A body of 150000 bytes goes as pieces of 65536, 65536 and 18928, and the callback is
        // told 65536, 131072 and 150000. An empty body writes and reports nothing.
        for (var offset = 0; offset < body.Length; offset += Piece)
        {
            var length = Math.Min(Piece, body.Length - offset);
            await stream.WriteAsync(body.AsMemory(offset, length), cancellation);
            sent(offset + length);
        }
    }

    protected override bool TryComputeLength(out long length)
    {
        // A known length lets the request announce a Content-Length, 0 for an empty body, instead
        // of going out in chunks.
        length = body.Length;
        return true;
    }
}

/// <summary>A reply's body as it comes in. Tells the length of each piece.</summary>
internal sealed class DownloadStream(Stream inner, Action<int> received) : Stream
{
    public override bool CanRead => true;
    public override bool CanSeek => false;
    public override bool CanWrite => false;
    public override long Length => throw new NotSupportedException();
    public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }

    public override int Read(byte[] buffer, int offset, int count)
    {
        var length = inner.Read(buffer, offset, count);
        received(length);
        return length;
    }

    public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default)
    {
        var length = await inner.ReadAsync(buffer, cancellationToken);
        // At the end of the body this reports 0, which adds nothing to the count but still touches
        // the watch.
        received(length);
        return length;
    }

    public override void Flush() { }
    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
    public override void SetLength(long value) => throw new NotSupportedException();
    public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();
}
