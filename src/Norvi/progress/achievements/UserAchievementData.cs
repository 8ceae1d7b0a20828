using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Serialization;

namespace Norvi.app.achievements;

/// <summary>One learner's statistics and completed achievements, by language.</summary>
public sealed class UserAchievementData : IJsonOnDeserialized
{
    [JsonInclude]
    private Dictionary<long, UserLanguageStatsData> LanguageStatsData { get; set; } = [];

    [JsonInclude]
    private Dictionary<long, UserLanguageAchievementData> LanguageAchievementData { get; set; } = [];

    /// <summary>
    /// When the service was last asked for statistics, by this device's clock; the minimum date for never, and once the clock was set
    /// back before it.
    /// </summary>
    public DateTime LastStatsSyncTime { get => field = SyncTime.UnlessAhead(field); set => field = value.AsUtc(); }

    /// <summary>The service's time of the newest statistics that it has sent. The minimum date before the first, and in files of earlier versions.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public DateTime ServiceTime { get; set => field = value.AsUtc(); }

    /// <summary>Belongs to the form of the file; nothing sets it.</summary>
    public DateTime LastAchievementsSyncTime { get; set => field = value.AsUtc(); }

    [JsonIgnore]
    public IEnumerable<(Language Language, UserLanguageStatsData Record)> Stats =>
        LanguageStatsData.Select(language => ((Language)language.Key, language.Value));

    [JsonIgnore]
    public IEnumerable<(Language Language, UserLanguageAchievementData Record)> Achievements =>
        LanguageAchievementData.Select(language => ((Language)language.Key, language.Value));

    /// <summary>Those that the service is to hear of. Earlier versions went by the device's clock.</summary>
    [JsonIgnore]
    public IEnumerable<(Language Language, UserLanguageStatsData Record)> ChangedStats => Stats.Where(language => IsChanged(language.Record));

    public bool TryGetLanguageStats(Language language, [NotNullWhen(true)] out UserLanguageStatsData? record) =>
        LanguageStatsData.TryGetValue((long)language, out record);

    public bool TryGetLanguageAchievmenets(Language language, [NotNullWhen(true)] out UserLanguageAchievementData? record) =>
        LanguageAchievementData.TryGetValue((long)language, out record);

    public void AddLanguageStats(Language language, UserLanguageStatsData record) => LanguageStatsData[(long)language] = record;

    public void AddLanguageAchievements(Language language, UserLanguageAchievementData record) =>
        LanguageAchievementData[(long)language] = record;

    public UserLanguageStatsData GetOrAddStats(Language language) => LanguageStatsData.GetOrAdd((long)language);

    public UserLanguageAchievementData GetOrAddAchievements(Language language) => LanguageAchievementData.GetOrAdd((long)language);

    /// <summary>Adds what another device has sent.</summary>
    public void MergeFromService(Language language, UserLanguageStatsData copy)
    {
        foreach (var number in copy.Completed ?? []) GetOrAddAchievements(language).AddOrSetData((AchievementType)number, true);
        var stats = GetOrAddStats(language);
        stats.MergeFromService(copy, IsChanged(stats));
    }

    /// <summary>What the service has recorded is completed.</summary>
    public void MergeAchievements(IEnumerable<ReadAllUserAchievementResponse> recorded)
    {
        foreach (var item in recorded)
            GetOrAddAchievements((Language)item.LanguageEnumCode).AddOrSetData((AchievementType)item.AchievementEnumCode, item.Redeemed);
    }

    /// <summary>Adds what somebody has achieved who turns out to be the same learner.</summary>
    public void Merge(UserAchievementData guest)
    {
        foreach (var (language, stats) in guest.Stats) GetOrAddStats(language).MergeFromGuest(stats);
        foreach (var (language, achievements) in guest.Achievements)
            foreach (var type in achievements.Completed)
                GetOrAddAchievements(language).AddOrSetData(type, true);
    }

    private bool IsChanged(UserLanguageStatsData stats) =>
        stats.IsNew || (ServiceTime == DateTime.MinValue && stats.LastUpdated > LastStatsSyncTime);

    /// <summary>A language without a record is one that was never played.</summary>
    void IJsonOnDeserialized.OnDeserialized()
    {
        LanguageStatsData = LanguageStatsData.Where(language => language.Value is not null).ToDictionary();
        LanguageAchievementData = LanguageAchievementData.Where(language => language.Value is not null).ToDictionary();
    }
}
