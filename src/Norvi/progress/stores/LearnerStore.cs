using Norvi.util.webapi.platform;

namespace Norvi.app.user;

/// <summary>
/// One learner's data of one kind, and the file that keeps it. Work that waits holds the store that it began with: whoever uses the
/// application by then, a reply reaches the data that it was asked for.
/// </summary>
public sealed class LearnerStore<T> : ILearnerStore where T : class, new()
{
    private readonly LearnerStores owner;
    private readonly string fileName;
    private readonly Lock writing = new();

    /// <summary>Counts what was saved and deleted.</summary>
    private long saves;

    /// <summary>The data here is newer than the file: it was changed since, or could not be written.</summary>
    private bool isUnsaved;

    /// <summary>The file was there when it was last read or written.</summary>
    private bool hadFile;

    internal LearnerStore(LearnerStores owner, string fileName, Guid learner)
    {
        (this.owner, this.fileName, Learner) = (owner, fileName, learner);
        Load();
    }

    /// <summary>Whose data it is; the empty identifier for that of nobody who has signed in.</summary>
    public Guid Learner { get; }

    public T Data { get; set; } = new();

    /// <summary>Whether it is the data of the learner who uses the application now.</summary>
    public bool IsCurrent => owner.Learner == Learner;

    public bool HasFile => LocalDataHelper.HasLocalData(fileName, Learner);

    /// <summary>The data was changed and is not worth a write yet. It is written with the next save, or when the application ends.</summary>
    public void MarkAsChanged() => isUnsaved = true;

    /// <summary>Changes the data and writes it. When that fails, nothing has changed.</summary>
    public bool TryChange(Action<T> change)
    {
        var before = Data;
        Data = new JsonSerializer().Copy(before);
        change(Data);
        if (Save()) return true;
        Data = before;
        return false;
    }

    /// <summary>Changes to a file that the learner has deleted meanwhile go with it.</summary>
    public void SaveChanges()
    {
        if (!isUnsaved) return;
        if (hadFile && !HasFile) Delete();
        else Save();
    }

    /// <summary>Writes the data, but never brings back the file of a learner who has left and taken it along.</summary>
    public bool Save()
    {
        if (!IsCurrent && !HasFile) return false;
        var write = LocalDataHelper.PrepareLocalData(fileName, Data, Learner);
        var saved = InOrder(++saves, write);
        EndSave(saves, saved);
        return saved;
    }

    /// <summary>The same, but the present frame does not wait for the disk: for what is saved in the middle of a game.</summary>
    public async Task SaveInBackground()
    {
        if (!IsCurrent && !HasFile) return;
        isUnsaved = true;
        var (save, write) = (++saves, LocalDataHelper.PrepareLocalData(fileName, Data, Learner));
        EndSave(save, await RootServices.BackgroundActions.Add(() => InOrder(save, write)));
    }

    /// <summary>Reads the file anew. Without a readable one the data begins empty, and what can't be read is out of the way.</summary>
    public void Load()
    {
        if (isUnsaved) return;
        if (LocalDataHelper.LoadLocalData(fileName, out T? stored, Learner) && stored is not null)
        {
            (Data, hadFile) = (stored, true);
            return;
        }
        Delete();
    }

    public void Delete()
    {
        InOrder(++saves, () => LocalDataHelper.ClearLocalData(fileName, Learner));
        (Data, isUnsaved, hadFile) = (new T(), false, false);
    }

    /// <summary>Only the latest save has anything to write. One that waits in the background leaves it to those that came after it.</summary>
    private bool InOrder(long save, Func<bool> write)
    {
        lock (writing) return save < Volatile.Read(ref saves) || write();
    }

    private void EndSave(long save, bool saved)
    {
        if (!saved) owner.Warning?.Give();
        if (save != saves) return;
        isUnsaved = !saved;
        hadFile |= saved;
    }
}

internal interface ILearnerStore
{
    Guid Learner { get; }

    void Load();

    void SaveChanges();
}
