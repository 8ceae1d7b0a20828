using Norvi.app.database;
using Norvi.util.sqlite;
using Norvi.util.webapi.controllers;
using Norvi.util.webapi.core;
using Norvi.util.webapi.responses;

namespace Norvi.app.assetmanagement;

/// <summary>Makes assets of data that is on the device or fetched to it first. So far it knows phrase databases only.</summary>
public sealed class AssetManager
{
    private AssetManager() { }

    public static AssetManager Instance { get; } = new();

    /// <summary>Calls the action with the asset or the fault: at once when the data is on the device, else when it has been fetched.</summary>
    public void Create<T>(string key, IAssetDataSource dataSource, AssetCreatedHandler<T> action, object? state) where T : class
    {
        if (typeof(T) != typeof(PhraseDatabase)) throw new NotSupportedException("No default factory found for this asset type.");
        if (dataSource.Exists(key))
        {
            Deliver();
            return;
        }

        var controller = new WebRequestController
        {
            RequestCompleted = (_, result) =>
            {
                try
                {
                    if (Result.HasErrors(result, warningsAsErrors: true)) throw new ClientException("The data could not be fetched.");
                    Store(result.Response!, dataSource.GetPath(key)!);
                }
                catch (Exception fault)
                {
                    action(new AssetCreated<T>(key, state, null, fault));
                    return;
                }
                Deliver();
            },
        };
        controller.SendRequest(dataSource.GetUrl(key), null);

        void Deliver()
        {
            var file = new SQLiteDatabase { ConnectionString = dataSource.GetPath(key)!, DatabaseName = key };
            action(new AssetCreated<T>(key, state, new PhraseDatabase(file) as T, null));
        }
    }

    public void Destroy<T>(T? asset) where T : class { }

    /// <summary>Copies of earlier versions lie in the same folder and go.</summary>
    private static void Store(WebResponse response, string path)
    {
        var folder = Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        foreach (var old in folder.GetFiles()) old.Delete();
        File.WriteAllBytes(path + ".part", response.ResponseBody!);
        File.Move(path + ".part", path, overwrite: true);
    }
}
