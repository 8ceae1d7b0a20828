using System.Text.Json;
using static Norvi.shared.models.AuthenticateUserResponse;
using static Norvi.shared.models.ReadUserAchievementStatsResponse;
using static Norvi.shared.models.SaveUserAchievementStatsResponse;
using JsonSerializer = Norvi.util.webapi.platform.JsonSerializer;

namespace Norvi.app.achievements;

// Exchanging the statistics with the service: read what has changed there, keep the larger values, send what has changed here.
public sealed partial class AchievementManager
{
    /// <summary>As the time of the last synchronisation it has every language read and sent; the minimum date itself has none sent.</summary>
    private static readonly DateTime BeforeEverything = DateTime.MinValue.AddDays(1).AsUtc();

    /// <summary>By learner.</summary>
    private readonly AutoFillDictionary<Guid, Synchronisation> synchronisations = new();

    /// <summary>Null when the statistics were never synchronised.</summary>
    public DateTime? LastStatsSyncTime => UserAchievementData.LastStatsSyncTime == DateTime.MinValue ? null : SyncTimeOf(Store);

    /// <summary>Begins a synchronisation for whoever is signed in, or has one more follow the one that is under way.</summary>
    public void SyncStats()
    {
        if (!UserDataManager.HasLocalProfile) return;
        var sync = synchronisations[Store.Learner];
        sync.IsDue = sync.IsUnderWay;
        if (sync.IsDue) return;
        sync.IsReading = true;
        var since = SyncTimeOf(Store);
        if (since > BeforeEverything) SessionCalls.ReadAchievementStatsTimeStamp(UserDataManager.GetToken(), since);
        else SessionCalls.ReadAllAchievementStats(UserDataManager.GetToken());
    }

    private static LearnerStore<UserAchievementData> StoreOf(Guid? learner) =>
        UserDataManager.GetStore<UserAchievementData>(ACHIEVEMENTS_FILE, learner ?? UserDataManager.GetIdentifier());

    /// <summary>A time in the future comes from a clock that was set back since, and tells nothing.</summary>
    private static DateTime SyncTimeOf(LearnerStore<UserAchievementData> store) =>
        store.Data.LastStatsSyncTime > Clock.UtcNow ? BeforeEverything : store.Data.LastStatsSyncTime;

    private static void MergeServerStats(ReadUserAchievementStatsResponse sent, UserAchievementData data)
    {
        var language = (Language)sent.LanguageEnumCode;
        if (language == Language.Unknown || Parse(sent.SerializedJSON) is not { } stats)
            PlatformDebug.VerboseWarning($"skipping achievement data from server for language {language} because it couldn't be deserialized");
        else if (data.TryGetLanguageStats(language, out var own))
            own.MergeFromService(stats);
        else
            data.AddLanguageStats(language, stats);
    }

    private static UserLanguageStatsData? Parse(string? text)
    {
        try
        {
            return new JsonSerializer().Deserialize<UserLanguageStatsData>(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private void LoginResponseEventHandler(LoginResponseEvent answer)
    {
        if (answer.ErrorCode is AuthenticateUserErrorCode.Success or AuthenticateUserErrorCode.SuccessButUserNotVerified) SyncStats();
    }

    private void ReadAchievementStatsResponseEventHandler(ReadAchievementStatsResponseEvent answer)
    {
        var store = StoreOf(answer.Learner);
        // The service has no statistics of a guest: what it sends belongs to somebody else.
        if (store.Learner == Guid.Empty) return;
        try
        {
            var records = answer.AchievementStatsData.Where(record => record is { ErrorCode: not ReadUserAchievementStatsErrorCode.NoneFound });
            if (records.FirstOrDefault(record => record.ErrorCode != ReadUserAchievementStatsErrorCode.Success) is { } failed)
                PlatformDebug.VerboseWarning($"AchievementManager: Couldn't read stats from server due to server error {failed.ErrorCode}");
            else
                SyncWithServerStats(records, store, answer.Asked ?? Clock.UtcNow);
        }
        finally
        {
            EndRead(store);
        }
    }

    /// <param name="asked">What another device has sent since is not in the records, and has to come with the next read.</param>
    private void SyncWithServerStats(IEnumerable<ReadUserAchievementStatsResponse> records, LearnerStore<UserAchievementData> store, DateTime asked)
    {
        foreach (var record in records) MergeServerStats(record, store.Data);
        if (store.IsCurrent) LoadStatData();

        var sync = synchronisations[store.Learner];
        var since = SyncTimeOf(store);
        var changed = store.Data.Stats.Where(language => since > DateTime.MinValue && language.Record.LastUpdated > since).ToArray();
        // A sign-in brings statistics too, whatever is under way.
        if (sync.UploadOf is not null) sync.IsDue = true;
        else if (changed.Length == 0) store.Data.LastStatsSyncTime = asked;
        else if (store.IsCurrent) Upload(changed, sync, asked);
        store.Save();
    }

    private static void Upload((Language Language, UserLanguageStatsData Record)[] changed, Synchronisation sync, DateTime asked)
    {
        var requests = Array.ConvertAll(changed, language => new SaveUserAchievementStatsRequest
        {
            Token = UserDataManager.GetToken(),
            LanguageEnumCode = (long)language.Language,
            SerializedJSON = new JsonSerializer().Serialize(language.Record),
        });
        sync.UploadOf = asked;
        SessionCalls.SaveMultipleUserAchievementStats(requests);
    }

    private void SaveAchievementStatsResponseEventHandler(SaveAchievementStatsResponseEvent answer)
    {
        var store = StoreOf(answer.Learner);
        if (answer.ErrorCode is not (SaveUserAchievementStatsErrorCode.SuccessAdded or SaveUserAchievementStatsErrorCode.SuccessUpdated))
        {
            PlatformDebug.VerboseWarning($"AchievementManager: Couldn't save stats due to server error {answer.ErrorCode}");
        }
        else if (synchronisations[store.Learner].UploadOf is { } asked)
        {
            store.Data.LastStatsSyncTime = asked;
            store.Save();
        }
        EndUpload(store);
    }

    private void SaveAchievementStatsErrorEventHandler(SaveAchievementStatsErrorEvent failed)
    {
        PlatformDebug.VerboseWarning("AchievementManager: Couldn't save stats to server, saving unsynced stats locally");
        var store = StoreOf(failed.Learner);
        store.Save();
        EndUpload(store);
    }

    private void EndRead(LearnerStore<UserAchievementData> store)
    {
        synchronisations[store.Learner].IsReading = false;
        SyncAgainIfDue(store);
    }

    private void EndUpload(LearnerStore<UserAchievementData> store)
    {
        synchronisations[store.Learner].UploadOf = null;
        SyncAgainIfDue(store);
    }

    private void SyncAgainIfDue(LearnerStore<UserAchievementData> store)
    {
        if (store.IsCurrent && synchronisations[store.Learner].IsDue) SyncStats();
    }

    private sealed class Synchronisation
    {
        public bool IsReading { get; set; }

        /// <summary>While statistics are on their way up: when the read before them was asked.</summary>
        public DateTime? UploadOf { get; set; }

        /// <summary>Another synchronisation was asked for meanwhile.</summary>
        public bool IsDue { get; set; }

        public bool IsUnderWay => IsReading || UploadOf is not null;
    }
}
