using System.Text.Json;
using static Norvi.shared.models.AuthenticateTokenResponse;
using static Norvi.shared.models.AuthenticateUserResponse;
using static Norvi.shared.models.ReadUserAchievementStatsResponse;
using static Norvi.shared.models.SaveUserAchievementStatsResponse;
using JsonSerializer = Norvi.util.webapi.platform.JsonSerializer;

namespace Norvi.app.achievements;

// Exchanging the statistics with the service: read what has changed there, keep the larger values, send what has changed here.
public sealed partial class AchievementManager
{
    /// <summary>By learner.</summary>
    private readonly AutoFillDictionary<Guid, Synchronisation> synchronisations = new();

    /// <summary>From when on the service may have statistics that this device lacks. Null when they were never synchronised.</summary>
    public DateTime? LastStatsSyncTime =>
        UserAchievementData.LastStatsSyncTime == DateTime.MinValue ? null : UserAchievementData.ServiceTime;

    /// <summary>Begins a synchronisation for whoever is signed in, or has one more follow the one that is under way.</summary>
    public void SyncStats()
    {
        if (!UserDataManager.HasLocalProfile) return;
        var sync = synchronisations[Store.Learner];
        sync.IsDue = sync.IsUnderWay;
        if (sync.IsDue) return;
        sync.IsReading = true;
        if (LastStatsSyncTime is { } since) SessionCalls.ReadAchievementStatsTimeStamp(UserDataManager.GetToken(), since);
        else SessionCalls.ReadAllAchievementStats(UserDataManager.GetToken());
    }

    /// <summary>Sends statistics that the service has not got, with the achievements of the loaded language. The task never fails.</summary>
    public async Task SendWhatWaits()
    {
        if (!UserAchievementData.ChangedStats.Any()) return;
        var sync = synchronisations[Store.Learner];
        SyncStats();
        await ExchangeAchievements();
        await TaskUtility.WaitUntil(() => !sync.IsUnderWay);
    }

    private static LearnerStore<UserAchievementData> StoreOf(Guid? learner) =>
        UserDataManager.GetStore<UserAchievementData>(ACHIEVEMENTS_FILE, learner ?? UserDataManager.GetIdentifier());

    private static void MergeServerStats(ReadUserAchievementStatsResponse sent, UserAchievementData data)
    {
        var language = (Language)sent.LanguageEnumCode;
        if (language == Language.Unknown || Parse(sent.SerializedJSON) is not { } stats)
            PlatformDebug.VerboseWarning($"skipping achievement data from server for language {language} because it couldn't be deserialized");
        else
            data.MergeFromService(language, stats);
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
        if (answer.ErrorCode is not (AuthenticateUserErrorCode.Success or AuthenticateUserErrorCode.SuccessButUserNotVerified)) return;
        SyncStats();
        TakeOverRecorded(Store).RunWithoutAwait();
    }

    private void TokenLoginResponseEventHandler(TokenLoginResponseEvent answer)
    {
        if (answer.ErrorCode == AuthenticateTokenErrorCode.Success && UserDataManager.HasLocalProfile) TakeOverRecorded(Store).RunWithoutAwait();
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

    /// <param name="records">The languages that have changed at the service.</param>
    /// <param name="store">Whose they are.</param>
    /// <param name="asked">When the service was asked, by this device's clock.</param>
    private void SyncWithServerStats(IEnumerable<ReadUserAchievementStatsResponse> records, LearnerStore<UserAchievementData> store, DateTime asked)
    {
        foreach (var record in records)
        {
            MergeServerStats(record, store.Data);
            store.Data.ServiceTime = new[] { store.Data.ServiceTime, record.UpdateTime }.Max();
        }
        if (store.IsCurrent)
        {
            LoadStatData();
            LoadAchievementData();
        }

        var sync = synchronisations[store.Learner];
        var changed = store.Data.ChangedStats.ToArray();
        // A sign-in brings statistics too, whatever is under way.
        if (sync.UploadOf is not null) sync.IsDue = true;
        else if (changed.Length == 0) store.Data.LastStatsSyncTime = asked;
        else if (store.IsCurrent) sync.UploadOf = Send([.. changed.Select(language => language.Language)], store.Data, asked);
        store.Save();
    }

    private static Upload Send(Language[] languages, UserAchievementData data, DateTime asked)
    {
        var requests = Array.ConvertAll(languages, language => new SaveUserAchievementStatsRequest
        {
            Token = UserDataManager.GetToken(),
            LanguageEnumCode = (long)language,
            SerializedJSON = CreateCopy(language, data),
        });
        SessionCalls.SaveMultipleUserAchievementStats(requests);
        return new Upload(requests, asked);
    }

    private static string CreateCopy(Language language, UserAchievementData data) =>
        data.GetOrAddStats(language).ToCopy(data.GetOrAddAchievements(language).Completed);

    private void SaveAchievementStatsResponseEventHandler(SaveAchievementStatsResponseEvent answer)
    {
        var store = StoreOf(answer.Learner);
        if (answer.ErrorCode is not (SaveUserAchievementStatsErrorCode.SuccessAdded or SaveUserAchievementStatsErrorCode.SuccessUpdated))
        {
            PlatformDebug.VerboseWarning($"AchievementManager: Couldn't save stats due to server error {answer.ErrorCode}");
        }
        else if (synchronisations[store.Learner].UploadOf is { } upload)
        {
            foreach (var sent in upload.Sent)
            {
                // Who has played meanwhile has more to send.
                var language = (Language)sent.LanguageEnumCode;
                store.Data.GetOrAddStats(language).IsNew = CreateCopy(language, store.Data) != sent.SerializedJSON;
            }
            store.Data.LastStatsSyncTime = upload.Asked;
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

    /// <param name="Sent">The statistics that are on their way up.</param>
    /// <param name="Asked">When the read before them was asked.</param>
    private sealed record Upload(SaveUserAchievementStatsRequest[] Sent, DateTime Asked);

    private sealed class Synchronisation
    {
        public bool IsReading { get; set; }

        public Upload? UploadOf { get; set; }

        /// <summary>Another synchronisation was asked for meanwhile.</summary>
        public bool IsDue { get; set; }

        public bool IsUnderWay => IsReading || UploadOf is not null;
    }
}
