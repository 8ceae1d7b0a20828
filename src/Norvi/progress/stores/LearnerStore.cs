namespace Norvi.app.user;

/// <summary>
/// One learner's data of one kind, and the file that keeps it. Work that waits holds the store that it began with: whoever uses the
/// application by then, a reply reaches the data that it was asked for.
/// </summary>
public sealed class LearnerStore<T> : ILearnerStore where T : class, new()
{
    private readonly LearnerStores owner;
    private readonly string fileName;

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
        var saved = LocalDataHelper.StoreLocalData(fileName, Data, Learner);
        isUnsaved = !saved;
        hadFile |= saved;
        return saved;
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
        LocalDataHelper.ClearLocalData(fileName, Learner);
        (Data, isUnsaved, hadFile) = (new T(), false, false);
    }
}

internal interface ILearnerStore
{
    Guid Learner { get; }

    void Load();

    void SaveChanges();
}
