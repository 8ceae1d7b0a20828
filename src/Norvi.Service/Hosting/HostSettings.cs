namespace Norvi.Service.Hosting;

/// <summary>What whoever runs the service can change, in "settings.json". A new file holds samples of everything, unless the service is the built-in one.</summary>
internal sealed class HostSettings
{
    public const string FileName = "settings.json";
    private const long BritishEnglish = (long)Language.British_English;

    /// <summary>Older versions of the application are told to stop; null for none.</summary>
    public string? MinimumVersion { get; set; }

    /// <summary>Older versions are told that there is a newer one; null for none.</summary>
    public string? LatestVersion { get; set; }

    public List<Institution> Institutions { get; set; } = [];
    public List<Reminder> Reminders { get; set; } = [];
    public List<Message> Messages { get; set; } = [];
    public List<MessageClass> AnalyticsClasses { get; set; } = [];

    /// <summary>The institutions' names by the codes with which learners connect their accounts.</summary>
    public Dictionary<string, string> BlackboardCodes { get; set; } = [];

    /// <summary>Where a learning-management system sends its learners: topic, activity type, language, interface language.</summary>
    public string Lesson { get; set; } = "starterwords|va|3|2";

    /// <exception cref="InvalidDataException">The file can't be understood.</exception>
    public static HostSettings Open(string folder, DateTime now, bool withSamples = true)
    {
        var settings = JsonFile.ReadOrCreate(Path.Combine(folder, FileName), () => withSamples ? CreateSamples(now) : CreatePlain(now));
        // Somebody may have typed a date without its zone, and such a date can't be sent.
        foreach (var known in settings.AnalyticsClasses) known.Modified = known.Modified.AsUtc();
        foreach (var reminder in settings.Reminders) reminder.NextPromptTime = reminder.NextPromptTime.AsUtc();
        return settings;
    }

    /// <summary>Whether a version is older than another; one that can't be read is not.</summary>
    public static bool IsOlder(string? version, string? than) =>
        Version.TryParse(version, out var given) && Version.TryParse(than, out var other) && given < other;

    /// <summary>For a real learner nothing is made up; a guest is still invited to sign up.</summary>
    private static HostSettings CreatePlain(DateTime now)
    {
        var samples = CreateSamples(now);
        return new HostSettings
        {
            Reminders = samples.Reminders.FindAll(reminder => reminder.Name == "PromptRegister"),
            AnalyticsClasses = samples.AnalyticsClasses,
        };
    }

    private static HostSettings CreateSamples(DateTime now) => new()
    {
        Institutions =
        [
            new Institution
            {
                Provider = new IdentityProvider
                {
                    ProviderType = IdentityProviderType.SAML,
                    EntityID = "https://university.example/idp",
                    Name = "Example University",
                    NameLang = "en",
                    Features = new IdentityProviderFeatureConfig { DisableBlackboard = false },
                },
            },
            new Institution
            {
                Provider = new IdentityProvider
                {
                    ProviderType = IdentityProviderType.ExternalLogin,
                    EntityID = "https://library.example/login",
                    Name = "Example Library",
                    NameLang = "en",
                    ExternalCredentialLabel = "Card number",
                    ExternalPasswordLabel = "PIN",
                    ExternalCredentialType = eCredentialType.Alphanumeric,
                    ExternalPasswordType = eCredentialType.Password,
                    Features = new IdentityProviderFeatureConfig { DisableBlackboard = false },
                },
                People =
                [
                    new Person { UserName = "reader1", Password = "1234", FirstName = "Robin", Email = "robin@library.example" },
                    new Person { UserName = "reader2", Password = "1234", FirstName = "Kim" },
                ],
            },
        ],
        Reminders =
        [
            new Reminder
            {
                Name = "PromptRegister",
                FrequencyHours = 72,
                ActivityPage = "BrowseMain",
                Config = new Reminder.ReminderConfig { LoggedIn = false, MaxNumPrompts = 5, PointsGained = 50 },
            },
            new Reminder
            {
                Name = "PromptReview",
                FrequencyHours = 168,
                ActivityPage = "BrowseMain",
                Config = new Reminder.ReminderConfig { MaxNumPrompts = 3, MinScore = 300, StopAfterResponse = true },
            },
        ],
        Messages =
        [
            new Message
            {
                Name = "Welcome",
                AddedDate = now,
                Texts = new Dictionary<long, MessageTexts>
                {
                    [BritishEnglish] = new()
                    {
                        Title = "Welcome to Norvi",
                        Text = "Your progress is now kept on this computer's own service.",
                    },
                    [(long)Language.German] = new()
                    {
                        Title = "Willkommen bei Norvi",
                        Text = "Dein Fortschritt liegt jetzt beim eigenen Dienst dieses Computers.",
                    },
                },
            },
        ],
        AnalyticsClasses =
        [
            .. new[]
            {
                (1, "SwitchActivity"), (2, "GameData"), (5, "GameProgress"), (6, "EngineAnalytics"), (7, "MixedPanelAnalytics"),
                (8, "TrackLowPriority"), (9, "Phrasebook"), (10, "SwitchActivityFunnelsOnly"),
            }.Select(known => new MessageClass { ClassEnumValue = known.Item1, ClassName = known.Item2, Modified = now }),
        ],
        BlackboardCodes = new Dictionary<string, string> { ["123456"] = "Example University" },
    };

    /// <summary>An institution, and for one that takes names and passwords whom it knows.</summary>
    internal sealed class Institution
    {
        public IdentityProvider Provider { get; set; } = new();
        public List<Person> People { get; set; } = [];
    }

    internal sealed class Person
    {
        public string UserName { get; set; } = "";
        public string Password { get; set; } = "";
        public string? FirstName { get; set; }
        public string? Email { get; set; }
    }

    /// <summary>A message to all learners, with its texts by language number.</summary>
    internal sealed class Message
    {
        public string Name { get; set; } = "";
        public DateTime AddedDate { get; set; }
        public DateTime? ExpiryDate { get; set; }
        public string? ActionURL { get; set; }
        public long IconEnum { get; set; } = 10;
        public long Priority { get; set; }
        public Dictionary<long, MessageTexts> Texts { get; set; } = [];

        public MessageTexts TextsIn(long language) =>
            Texts.GetValueOrDefault(language) ?? Texts.GetValueOrDefault(BritishEnglish) ?? new MessageTexts { Title = Name };
    }

    internal sealed class MessageTexts
    {
        public string? Title { get; set; }
        public string? Text { get; set; }

        /// <summary>Caption of the button that leads to the message's address.</summary>
        public string? Link { get; set; }
    }
}
