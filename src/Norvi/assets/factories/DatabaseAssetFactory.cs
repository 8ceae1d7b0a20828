/*
 * Turns a key into a PhraseDatabase over a SQLiteDatabase, with the data source's path as
 * connection string and the key as name. The short Create asks for schema version 1 and passes
 * through the generic one, which accepts only a DatabaseConfig.
 */
namespace Norvi.app.assetmanagement;

/// <summary>What a phrase database must be like.</summary>
public sealed class DatabaseConfig
{
    /// <summary>The version of its schema.</summary>
    public int dbVersion { get; set; }
}

/// <summary>Makes phrase databases. Whoever uses one opens its file.</summary>
public sealed class DatabaseAssetFactory : IAssetFactory<PhraseDatabase>
{
    public AssetCreated<PhraseDatabase> Create(IAssetRequest<PhraseDatabase> assetRequest) =>
        Create(new AssetRequest<PhraseDatabase, DatabaseConfig>(assetRequest, new DatabaseConfig { dbVersion = 1 }));

    public AssetCreated<PhraseDatabase> Create<TConfig>(IAssetRequest<PhraseDatabase, TConfig> assetRequest) where TConfig : class
    {
        if (assetRequest.config is not DatabaseConfig config)
            throw new ArgumentException("Configuration property must be of type DatabaseConfig.", "assetRequest.config");
        var (dataSource, key) = (assetRequest.dataSource, assetRequest.key);
        // Whether the file exists is not checked here, so a result does not prove that there is a
        // database.
        var file = new SQLiteDatabase { ConnectionString = dataSource.GetPath(key)!, DatabaseName = key };
        return new AssetCreated<PhraseDatabase>(assetRequest, new PhraseDatabase(file) { SchemaVersion = config.dbVersion });
    }

    public void Destroy(PhraseDatabase? asset) => asset?.Destroy();
}
