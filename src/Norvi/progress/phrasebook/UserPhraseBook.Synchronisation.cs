namespace Norvi.app.user;

// Keeping the book on this device and at the service. Of two books the later one wins whole, so a book may claim a time only once it
// has seen the service's: until then one phrase saved here would replace all that other devices have saved.
public sealed partial class UserPhraseBook
{
    public const string PHRASEBOOK_FILE = "phrasebook.bin";

    private readonly SharedRun<bool> uploads = new();
    private Guid learner;
    private Task loading = Task.CompletedTask;
    private Task reading = Task.CompletedTask;
    private bool wasReadInThisRun;
    private bool isUploadDue;

    /// <summary>It may be of a newer version of the application, and is left alone.</summary>
    private bool isServerCopyUnreadable;

    /// <summary>A book that was put away changes no file and sends nothing: its learner may have opened it anew.</summary>
    private bool IsOpen => UserDataManager.PhraseBook == this;

    private bool CanReachService => IsOpen && learner != Guid.Empty && !isServerCopyUnreadable;

    private bool IsUnread => !wasReadInThisRun && LastModified == DateTime.MinValue;

    /// <summary>Compares the learner's book with the service's copy, which is asked for unless a sign-in has brought it.</summary>
    public static async Task<UserPhraseBook> Initialize(ReadUserPhraseBookResponse? serverData)
    {
        var book = UserDataManager.PhraseBook;
        await book.loading;
        if (!book.TryAccept(serverData)) await book.ReadFromServer();
        book.UploadIfDue().RunWithoutAwait();
        return book;
    }

    /// <summary>Null when the learner has no file. One that holds no book is kept aside, and the task fails.</summary>
    public static async Task<UserPhraseBook?> LoadPhraseBookLocally(Guid learner)
    {
        var bytes = await LocalDataHelper.LoadBytesAsync(PHRASEBOOK_FILE, learner);
        try
        {
            return bytes.Length == 0 ? null : FromBuffer(bytes);
        }
        catch (Exception)
        {
            await RootServices.BackgroundActions.Add(() => SafeFile.KeepDamaged(LocalDataHelper.GetLocalPath(PHRASEBOOK_FILE, learner)));
            throw;
        }
    }

    public async Task<bool> StorePhraseBookLocally()
    {
        await loading;
        return IsOpen && await LocalDataHelper.StoreBytesAsync(PHRASEBOOK_FILE, ToBuffer(), learner);
    }

    /// <summary>The book was changed: stores it, and then sends it. The next change or sign-in makes up for what does not get through.</summary>
    public async Task SyncWithServer()
    {
        await loading;
        MarkAsChanged();
        await StorePhraseBookLocally();
        await (IsUnread ? ReadFromServer() : reading);
        await UploadIfDue();
    }

    /// <summary>Takes the entries of a later book, and the texts that this one lacks.</summary>
    public void Merge(UserPhraseBook? other)
    {
        if (other is null) return;
        AddTextsOf(other);
        if (other.LastModified > LastModified) (entriesPerLang, LastModified) = (other.entriesPerLang, other.LastModified);
        StorePhraseBookLocally().RunWithoutAwait();
        TellReplaced();
    }

    /// <summary>A learner's book, which fills from its file in a moment. A guest's begins empty.</summary>
    internal static UserPhraseBook Open(Guid learner)
    {
        var book = new UserPhraseBook { learner = learner };
        if (learner != Guid.Empty) book.loading = book.Load();
        return book;
    }

    private async Task Load()
    {
        try
        {
            if (await LoadPhraseBookLocally(learner) is { } stored) AppendTo(stored);
            else PlatformDebug.VerboseLog("Failed to load local data: this device has no phrase book yet");
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseError("Failed to load local data: " + fault.Message);
        }
    }

    private void MarkAsChanged()
    {
        if (IsUnread) return;
        // A change is later than the book that it was made in, also when that came from a device whose clock is ahead.
        LastModified = new DateTime(Math.Clamp(LastModified.Ticks + 1, Clock.UtcNow.Ticks, DateTime.MaxValue.Ticks), DateTimeKind.Utc);
        isUploadDue = true;
    }

    /// <summary>Becomes the other book, followed by what was saved here before that was known.</summary>
    private void AppendTo(UserPhraseBook known)
    {
        var unsent = entriesPerLang
            .SelectMany(language => language.Value.Select(entry => (Language: language.Key, Entry: entry)))
            .Where(saved => !known.Contains(saved.Language, saved.Entry.TopicCode, saved.Entry.PhraseCode))
            .ToArray();
        (entriesPerLang, LastModified) = (known.entriesPerLang, known.LastModified);
        foreach (var (language, entry) in unsent) entriesPerLang.GetOrAdd(language).Add(entry);
        if (unsent.Length > 0) MarkAsChanged();
        AddTextsOf(known);
        TellReplaced();
    }

    private void AddTextsOf(UserPhraseBook other)
    {
        foreach (var (language, texts) in other.phraseDataPerLang)
            foreach (var (phraseCode, text) in texts)
                AddPhraseData(language, phraseCode, text);
        sourceLanguages.UnionWith(other.sourceLanguages);
    }

    private void TellReplaced()
    {
        cache = null;
        Guard.Tell(Replaced, handler => handler(), nameof(Replaced));
    }

    private Task ReadFromServer()
    {
        if (reading.IsCompleted && CanReachService) reading = Read();
        return reading;

        async Task Read()
        {
            try
            {
                var reply = await TopicCalls.ReadUserPhraseBook(UserDataManager.GetToken());
                if (!TryAccept(reply)) PlatformDebug.VerboseWarning($"The service did not send the phrase book: {reply.ErrorCode}");
            }
            catch (Exception fault)
            {
                PlatformDebug.VerboseWarning("The phrase book could not be read from the service: " + fault.Message);
            }
        }
    }

    /// <returns>Whether the reply says what the service has.</returns>
    private bool TryAccept(ReadUserPhraseBookResponse? reply)
    {
        if (reply?.ErrorCode is not (PhraseBookErrorCode.Success or PhraseBookErrorCode.NotFound)) return false;
        if (!CanReachService || Decode(reply.SerializedJSON) is not { } sent) return true;
        var isFirstRead = IsUnread;
        wasReadInThisRun = true;
        isUploadDue = LastModified > sent.LastModified;
        if (isFirstRead)
        {
            AppendTo(sent);
            StorePhraseBookLocally().RunWithoutAwait();
        }
        else if (sent.LastModified > LastModified)
        {
            Merge(sent);
        }
        return true;
    }

    private UserPhraseBook? Decode(string? text)
    {
        try
        {
            return string.IsNullOrEmpty(text) ? new UserPhraseBook() : FromBuffer(Convert.FromBase64String(text));
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseError("The service's phrase book can't be decoded: " + fault.Message);
            isServerCopyUnreadable = true;
            return null;
        }
    }

    /// <summary>One upload at a time, or an older book could arrive last.</summary>
    private Task<bool> UploadIfDue() => uploads.Run(async () =>
    {
        if (!isUploadDue || !CanReachService) return false;
        isUploadDue = false;
        try
        {
            await TopicCalls.SaveUserPhraseBook(UserDataManager.GetToken(), Convert.ToBase64String(ToBuffer()));
            return true;
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseWarning("The phrase book could not be sent to the service: " + fault.Message);
            return false;
        }
    });
}
