/*
 * Checks the deletion page and the language of the pages against a service started anew for each
 * test case. The deletion test lets Leave fill the tables for Ben, counts all rows straight from
 * the SQLite file, then lets Ada do the same and deletes her account. The counts must then be back
 * at Ben's. Leave goes through the service's own calls, whereas CountRows goes around them and
 * sees what no reply would show.
 */
using System.Net;
using Microsoft.Data.Sqlite;
using Norvi.shared.models;
using static Norvi.shared.models.AuthenticateUserResponse;

namespace Norvi.Tests.Service;

/// <summary>The pages that learners see in their browser.</summary>
public sealed class PageTests
{
    private const string Password = "secret pass";

    /// <summary>What learners leave with the service, table by table. TOKEN, IDENTIFIER and DEVICE are their own.</summary>
    private static readonly (string Path, string Body)[] Traces =
    [
        ("user/device_diagnostics", """{"UserIdentifer":"IDENTIFIER","DeviceDiagnostics":{"a":"b"},"BuildInfo":{},"DeviceUniqueId":"DEVICE"}"""),
        ("userScores/write_user_scores", """[{"Token":"TOKEN","LanguageEnumCode":3,"ActivityType":"va","TopicCode":"animals","GameEnumCode":2,"Score":0.5,"Points":15}]"""),
        ("userAnswers/save_user_answers_multiple", """[{"Token":"TOKEN","LanguageEnumCode":3,"ActivityType":"va","TopicCode":"animals","SerializedJSON":"AAAA"}]"""),
        ("userAchievements/write_user_achievements", """[{"Token":"TOKEN","LanguageEnumCode":3,"AchievementEnumCode":101}]"""),
        ("userAchievements/save_user_achievement_stats_multiple", """[{"Token":"TOKEN","LanguageEnumCode":3,"SerializedJSON":"{}"}]"""),
        ("phrases/save_user_phrasebook", """{"Token":"TOKEN","SerializedJSON":"my own phrases"}"""),
        ("phrases/log_phrase_search_user_selection", """{"UserIdentifier":"IDENTIFIER","QueryPhrase":"cat","TopicCode":"animals","ActivityType":"va","PhraseCode":"cat"}"""),
        ("notification/update_notification_last_read_time", """{"Token":"TOKEN","LastReadDate":"2026-01-01T00:00:00.0000000Z"}"""),
        ("errorLog/add_error", """{"ErrorDateTime":"2026-01-01T00:00:00.0000000Z","BuildInfo":{},"UserIdentity":"IDENTIFIER","ErrorType":"error","Message":"It broke"}"""),
        ("blackboard/connect_user", """{"Token":"TOKEN","BbCode":"123456"}"""),
    ];

    [Fact]
    public async Task A_deleted_account_takes_along_all_that_it_holds_and_nothing_else()
    {
        await using var service = await RunningService.Start();
        await Leave(service, "ben@example.com");
        // Has to be counted before Ada arrives, because this is the state that her deletion must
        // bring back.
        var bens = CountRows(service);
        // A table that is missing here is missing in this test.
        Assert.Equal(["lessons"], bens.Where(table => table.Value == 0).Select(table => table.Key));
        await Leave(service, "ada@example.com");

        // Two refusals come first, and the sign-in after them shows that a wrong password left
        // Ada's account in place.
        Assert.Contains("There is no account", await Delete("eve@example.com", Password, HttpStatusCode.BadRequest));
        Assert.Contains("This password is wrong", await Delete("ada@example.com", "a guess", HttpStatusCode.BadRequest));
        Assert.Equal(AuthenticateUserErrorCode.Success, await SignIn("ada@example.com"));
        Assert.Contains("is deleted", await Delete("ada@example.com", Password, HttpStatusCode.OK));

        Assert.Equal(AuthenticateUserErrorCode.NoSuchUser, await SignIn("ada@example.com"));
        // A row of Ada's left behind makes a count too high, and a row of Ben's taken along makes
        // it too low.
        Assert.Equal(bens, CountRows(service));
        // Row counts can't show text that lingers in freed pages, so the raw files are searched
        // too. The pattern also takes in SQLite's side files, such as the write-ahead log.
        foreach (var file in Directory.GetFiles(service.Data, "service.sqlite*"))
            Assert.DoesNotContain("ada@example.com", RunningService.ReadShared(file));

        async Task<string> Delete(string email, string password, HttpStatusCode status)
        {
            var reply = await service.Post("delete", ("email", email), ("password", password));
            Assert.Equal(status, reply.StatusCode);
            return await reply.Content.ReadAsStringAsync();
        }

        async Task<AuthenticateUserErrorCode> SignIn(string email) => (await service.Call<AuthenticateUserResponse>(
            "user/authenticate_user", new AuthenticateUserRequest { Email = email, Password = Password })).ErrorCode;
    }

    /// <summary>
    /// The lang parameter wins over the browser's header, and fr-CA comes down to fr. In the second
    /// row sw is passed over and de-AT at 0.8 gives de before en at 0.5 is reached. With neither a
    /// known parameter nor a header, the page is English.
    /// </summary>
    [Theory]
    [InlineData("terms?lang=ar", "en", "ar", "rtl", "هذه الاتفاقية")]
    [InlineData("terms", "sw, de-AT;q=0.8, en;q=0.5", "de", "ltr", "Diese Vereinbarung")]
    [InlineData("privacy?lang=xx", "", "en", "ltr", "DATA")]
    [InlineData("support?lang=fr-CA", "", "fr", "ltr", "norvi.log")]
    [InlineData("delete?lang=es", "", "es", "ltr", "Eliminar cuenta")]
    public async Task Pages_speak_the_learner_s_language(string path, string browser, string language, string direction, string part)
    {
        await using var service = await RunningService.Start();
        using var http = new HttpClient();
        http.DefaultRequestHeaders.TryAddWithoutValidation("Accept-Language", browser);
        var page = await http.GetStringAsync(new Uri(service.Address, path), TestContext.Current.CancellationToken);
        Assert.Contains($"<html lang=\"{language}\" dir=\"{direction}\">", page);
        // DATA stands for the data folder, whose path is known only at run time. The other rows
        // don't contain it and stay as they are.
        Assert.Contains(part.Replace("DATA", service.Data), page);
    }

    /// <summary>Signs up with an institution and a password, forgets that, and uses everything once.</summary>
    private static async Task Leave(RunningService service, string email)
    {
        // The login and create_user below carry the same session id, which links the institution
        // to the new account, so the login has to come first.
        var session = Guid.NewGuid();
        await service.Post($"SamlLogin?sessionId={session}&idp=https%3A%2F%2Funiversity.example%2Fidp", ("name", "Me"), ("email", email));
        var learner = await service.Call<CreateUserResponse>(
            "user/create_user", new CreateUserRequest { Email = email, Password = Password, SamlSessionId = session });
        // Only begins a reset. The password stays valid, and the later SignIn relies on that.
        await service.Call<InitiateResetPasswordResponse>("user/initiate_reset_password", new InitiateResetPasswordRequest { EmailAddress = email });
        var device = Guid.NewGuid().ToString();
        foreach (var (path, body) in Traces)
        {
            var (status, reply) = await service.Send(
                path, body.Replace("TOKEN", $"{learner.Token}").Replace("IDENTIFIER", $"{learner.Identifier}").Replace("DEVICE", device));
            // Looks at the HTTP status alone. A trace refused by a result code inside the reply
            // passes here, but shows up in the deletion test if it leaves its table empty.
            Assert.True(status == HttpStatusCode.OK, $"{path}: {reply}");
        }
    }

    private static Dictionary<string, long> CountRows(RunningService service)
    {
        // A pooled connection would keep the file open after its disposal and could hinder the
        // removal of the temporary folder.
        using var connection = new SqliteConnection($"Data Source={Path.Combine(service.Data, "service.sqlite")};Pooling=False");
        connection.Open();
        // Table names come from the schema, so a new table joins the comparison by itself and
        // fails the test until Leave fills it. Names starting with sqlite_ belong to SQLite.
        return Read("SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'", row => row.GetString(0))
            .ToDictionary(name => name, name => Read($"SELECT count(*) FROM {name}", row => row.GetInt64(0)).Single());

        List<T> Read<T>(string query, Func<SqliteDataReader, T> read)
        {
            using var command = connection.CreateCommand();
            command.CommandText = query;
            using var reader = command.ExecuteReader();
            var rows = new List<T>();
            while (reader.Read()) rows.Add(read(reader));
            return rows;
        }
    }
}
