namespace Norvi.app.user;

/// <summary>The stores of this run: one for each learner and file, so that nobody writes an older copy over a newer one.</summary>
internal sealed class LearnerStores
{
    private readonly Dictionary<(Guid Learner, string FileName), ILearnerStore> stores = [];

    /// <summary>Who uses the application; the empty identifier while nobody is signed in.</summary>
    public Guid Learner { get; private set; }

    /// <summary>Null once nobody is there any more to read it.</summary>
    public StorageWarning? Warning { get; set; } = new();

    /// <summary>Makes the stores of another learner, or of nobody, the current ones, as their files hold them.</summary>
    public void SwitchTo(Guid learner)
    {
        // Afterwards it is too late for a learner who has no file yet.
        SaveChanges();
        Learner = learner;
        foreach (var store in stores.Values.Where(store => store.Learner == learner)) store.Load();
    }

    /// <summary>Writes what is newer here than in its file.</summary>
    public void SaveChanges()
    {
        foreach (var store in stores.Values) store.SaveChanges();
    }

    public LearnerStore<T> Get<T>(string fileName) where T : class, new() => Get<T>(fileName, Learner);

    public LearnerStore<T> Get<T>(string fileName, Guid learner) where T : class, new()
    {
        if (stores.TryGetValue((learner, fileName), out var store)) return (LearnerStore<T>)store;
        var opened = new LearnerStore<T>(this, fileName, learner);
        stores.Add((learner, fileName), opened);
        return opened;
    }
}
