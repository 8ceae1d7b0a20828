using Norvi.util.webapi.platform;

namespace Norvi.app.topics;

/// <summary>The catalogues on this device: the one kept for a learner, and the one shipped with the application.</summary>
internal static class CatalogueFiles
{
    public const string EMBEDDED_CORE_DATA_RESOURCE = "Embedded Core Data.json";
    public const string COREDATA_FILE = "coredata_flat.bin";
    public const string TIMESTAMP_FILE = "timestamp.txt";

    /// <summary>Files of earlier versions go with the present one.</summary>
    private static readonly string[] AllFiles = ["coredata.json", COREDATA_FILE, TIMESTAMP_FILE];

    /// <summary>The catalogue kept for a learner, or null. One that can't be used is deleted.</summary>
    public static async Task<CoreDataStoredData?> Load(Guid userID)
    {
        if (!LocalDataHelper.HasLocalData(COREDATA_FILE, userID)) return null;
        try
        {
            var bytes = await LocalDataHelper.LoadBytesAsync(COREDATA_FILE, userID);
            if (bytes.Length == 0) return null;
            var catalogue = await CoreDataStoredData.FromBuffer(bytes);
            return catalogue.Validate() ? catalogue : throw new ArgumentException("Got local data but it was invalid.");
        }
        catch (Exception fault)
        {
            Log.Exception(fault, "the catalogue kept on this device");
            foreach (var file in AllFiles) LocalDataHelper.ClearLocalData(file, userID);
            return null;
        }
    }

    public static async Task Save(CoreDataStoredData catalogue, Guid userID)
    {
        // Nobody changes a catalogue once it is made, so another thread may write it down.
        var bytes = await RootServices.BackgroundActions.Add(catalogue.ToBuffer);
        await LocalDataHelper.StoreBytesAsync(COREDATA_FILE, bytes, userID);
    }

    /// <summary>The catalogue that came with the application, or null.</summary>
    public static async Task<CoreDataStoredData?> LoadShipped()
    {
        try
        {
            var text = await Resources.LoadAsync<string>(EMBEDDED_CORE_DATA_RESOURCE);
            var catalogue = text is null ? null : new JsonSerializer().Deserialize<CoreDataStoredData>(text);
            return catalogue?.Validate() == true ? catalogue : null;
        }
        catch (Exception fault)
        {
            Log.Exception(fault);
            return null;
        }
    }
}
