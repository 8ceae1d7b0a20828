namespace Norvi.util.generic;

/// <summary>
/// Feeds a sequence to an operation in batches, one after another. The operation is called at least once; when the items fill the
/// last batch exactly, an empty one follows.
/// </summary>
public sealed class Batch<T>(IEnumerable<T> items, int batchSize, Batch<T>.BatchOperation operation)
{
    /// <summary>The batch is only valid until the task has completed: the next one reuses it.</summary>
    public delegate Task BatchOperation(IReadOnlyList<T> batch);

    private readonly IEnumerator<T> source = items.GetEnumerator();

    public async Task Process()
    {
        using (source)
        {
            var buffer = new List<T>(batchSize);
            do
            {
                buffer.Clear();
                buffer.AddRange(GetBatch());
                await operation(buffer);
            }
            while (buffer.Count == batchSize);
        }
    }

    private IEnumerable<T> GetBatch()
    {
        for (var count = 0; count < batchSize && source.MoveNext(); count++) yield return source.Current;
    }
}
