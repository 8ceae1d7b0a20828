using static Norvi.shared.models.AuthenticateTokenResponse;
using static Norvi.shared.models.AuthenticateUserResponse;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.topics;

// Getting a catalogue: the one kept on this device, a newer one of the service, or else the one that came with the application.
public static partial class TopicManager
{
    /// <summary>Loads the catalogue of whoever is signed in.</summary>
    /// <param name="forceReload">Asks the service for all of it, whatever is kept on this device.</param>
    public static Task LoadCoreData(bool forceReload) =>
        LoadCoreData(UserDataManager.GetIdentifier(), UserDataManager.GetToken(), forceReload);

    /// <summary>Loads a catalogue in place of any that is still being loaded. It ends with an event, unless it is itself replaced.</summary>
    public static Task LoadCoreData(Guid userID, Guid userToken, bool forceReload) => State.Value.Load(userID, userToken, forceReload);

    private sealed partial class Catalogue
    {
        private readonly IDisposableEventRegister events = EventQueue.CreateEventRegistry();
        private CancellationToken? loading;
        private bool ignoresLogout;

        public Catalogue()
        {
            events.RegisterEventHandler<LogoutResponseEvent>(OnLogout);
            events.RegisterEventHandler<LogoutErrorEvent>(OnLogout);
            events.RegisterEventHandler<TopicBundleLoadedEvent>(loaded =>
                RefreshDownloadedTopicsForLanguage(loaded.TopicLoader.Context.Language).RunWithoutAwait());
            events.RegisterEventHandler<TopicBundlesDiscardedEvent>(_ => Downloaded.Refresh([.. Tables.LanguageTopics]).RunWithoutAwait());
            events.RegisterEventHandler<LoginResponseEvent>(OnLogin);
            events.RegisterEventHandler<TokenLoginResponseEvent>(answer =>
            {
                if (answer.ErrorCode != AuthenticateTokenErrorCode.Success) OnTokenRefused();
            });
            events.RegisterEventHandler<TokenLoginErrorEvent>(_ => OnTokenRefused());
        }

        /// <param name="isReachable">Without the service, what is kept on this device or shipped has to do.</param>
        public async Task Load(Guid userID, Guid userToken, bool forceReload, bool isReachable = true)
        {
            var cancelToken = Supersede();
            Status = TopicManagerStatus.Loading;
            var networkError = !isReachable;
            CoreDataStoredData? catalogue = null;
            try
            {
                if (!forceReload) catalogue = await CatalogueFiles.Load(userID);
                if (isReachable)
                {
                    (var newer, networkError) = await AskService(userID, userToken, catalogue?.Timestamp ?? DateTime.MinValue, cancelToken);
                    catalogue = newer ?? catalogue;
                }
                if (IsSuperseded(cancelToken)) return;
                if (catalogue is null && forceReload)
                {
                    await LoadCoreData(false);
                    return;
                }

                if (catalogue is null) await SignOut();
                catalogue = await PreferShipped(catalogue);

                if (catalogue is not null)
                {
                    var order = GUILang.LanguageOrder;
                    var tables = await RootServices.BackgroundActions.Add(() => new CatalogueTables(catalogue, order));
                    if (!cancelToken.Cancelled) Place(catalogue, tables);
                }
                if (IsSuperseded(cancelToken)) return;
            }
            catch (Exception fault)
            {
                Log.Exception(fault, "loading the catalogue");
                if (IsSuperseded(cancelToken)) return;
                catalogue = null;
            }

            End(succeeded: catalogue is not null, networkError);
        }

        /// <summary>Takes the place of the load that is under way: from now on that one changes nothing.</summary>
        private CancellationToken Supersede()
        {
            loading?.Cancel();
            return loading = new CancellationToken();
        }

        private static bool IsSuperseded(CancellationToken cancelToken)
        {
            if (cancelToken.Cancelled) Log.Warning("LoadCoreData was interrupted after loading locally or from web");
            return cancelToken.Cancelled;
        }

        /// <summary>Asks for a catalogue that is newer than the one kept, and keeps it.</summary>
        private static async Task<(CoreDataStoredData? Catalogue, bool NetworkError)> AskService(
            Guid userID, Guid userToken, DateTime lastModified, CancellationToken cancelToken)
        {
            GetCoreDataAndTopicsResponse? reply;
            try
            {
                reply = await TopicCalls.GetCoreDataAndTopics(userToken, lastModified, cancelToken);
            }
            catch (Exception)
            {
                // The web client has logged it; without a network this is nothing out of the ordinary.
                return (null, true);
            }

            if (reply is null) return (null, true);
            if (reply.ErrorCode == GetCoreDataStatus.NotModified) Log.Message($"local stored core data with timestamp {lastModified:o} was up to date");
            if (reply.ErrorCode != GetCoreDataStatus.Success) return (null, false);
            CoreDataStoredData? catalogue = null;
            try
            {
                var received = new CoreDataStoredData(reply);
                if (received.Validate())
                {
                    catalogue = received;
                    await CatalogueFiles.Save(catalogue, userID);
                    Log.Message($"received new core data with timestamp {catalogue.Timestamp:o}");
                }
                else
                {
                    Log.Error("got new core data from server but data was invalid");
                }
            }
            catch (Exception fault)
            {
                Log.Exception(fault, "the service's catalogue");
            }
            return (catalogue, false);
        }

        /// <summary>
        /// Where no service is set up, only the application itself can bring newer topics. The catalogue of a service that can't be reached
        /// for a while still holds: its topics may be others.
        /// </summary>
        private static async Task<CoreDataStoredData?> PreferShipped(CoreDataStoredData? kept)
        {
            if (kept is not null && !ServiceSettings.IsNowhere(ServerConfiguration.ApiEndpoint)) return kept;
            if (await CatalogueFiles.LoadShipped() is { } shipped)
            {
                if (shipped.Timestamp <= kept?.Timestamp) return kept;
                Log.Warning($"falling back to embedded core data with timestamp {shipped.Timestamp}");
                return shipped;
            }

            if (kept is null) Log.Warning("Failed to load embedded core data.");
            return kept;
        }

        /// <summary>Without a catalogue of their own, learners go on as nobody in particular. Their files stay.</summary>
        private async Task SignOut()
        {
            var token = UserDataManager.GetToken();
            if (token == Guid.Empty) return;
            ignoresLogout = true;
            try
            {
                using var answer = new WaitUntilNextOrError<LogoutResponseEvent, LogoutErrorEvent>();
                UserAccount.LogOut(token);
                UserDataManager.ClearLastLoggedIn(storeEmail: false);
                await answer.Task;
            }
            finally
            {
                ignoresLogout = false;
            }
        }

        private void Place(CoreDataStoredData catalogue, CatalogueTables tables)
        {
            Tables = tables;
            LastModified = catalogue.Timestamp;
            Downloaded.Refresh(Tables.LanguageTopics.ToList()).RunWithoutAwait();
        }

        private void End(bool succeeded, bool networkError)
        {
            loading = null;
            Status = succeeded ? TopicManagerStatus.Initialized : TopicManagerStatus.Failed;
            if (succeeded) EventQueue.SendEvent(new CoreTopicDataReceivedEvent());
            else EventQueue.SendEvent(new CoreTopicDataErrorEvent(networkError));
        }

        private void OnLogout(LogoutEvent logout)
        {
            if (!ignoresLogout && !logout.IsOvertaken) LoadForNobody(isReachable: logout is LogoutResponseEvent);
        }

        private void OnTokenRefused()
        {
            if (Status is not (TopicManagerStatus.Initialized or TopicManagerStatus.Loading)) LoadForNobody();
        }

        private void LoadForNobody(bool isReachable = true) =>
            Load(Guid.Empty, Guid.Empty, forceReload: false, isReachable).RunWithoutAwait();

        /// <summary>A sign-in may bring the learner's catalogue with it.</summary>
        private void OnLogin(LoginResponseEvent login)
        {
            if (login.ErrorCode is not (AuthenticateUserErrorCode.Success or AuthenticateUserErrorCode.SuccessButUserNotVerified)) return;
            if (login.CoreData?.Validate() != true)
            {
                Load(login.Identifier, login.Token, forceReload: false).RunWithoutAwait();
                return;
            }

            Place(login.CoreData, new CatalogueTables(login.CoreData, GUILang.LanguageOrder));
            Supersede();
            CatalogueFiles.Save(login.CoreData, login.Identifier).RunWithoutAwait();
            End(succeeded: true, networkError: false);
        }
    }
}
