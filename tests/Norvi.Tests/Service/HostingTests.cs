/*
 * Checks the service from outside: what survives a killed process, how it treats damaged files,
 * which requests it refuses, and what reaches its log and database. Most tests use RunningService,
 * which gives them the service's address, letters, log lines and script. The test of a sudden end
 * needs a real process, so StartProgram launches one and takes the appearance of the client
 * settings file as the sign that it is ready. ServiceClient signs its calls by a clock that the
 * tests can shift.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;
using Norvi.Service.Hosting;
using Norvi.Service.Storage;
using Norvi.shared.models;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Service;

/// <summary>The service as a program: its files, its log, what it refuses, and its sudden end.</summary>
public sealed class HostingTests
{
    /// <summary>
    /// The kill is ordered once this many uploads have been confirmed, so there is a body of data
    /// that must not be lost.
    /// </summary>
    private const int UploadsBeforeEnd = 100;

    [Fact]
    public async Task Everything_acknowledged_is_there_after_a_sudden_end()
    {
        using var folder = new TemporaryFolder();
        // The client gets the path of the settings file, not an address. It can therefore serve
        // both programs, although each listens on a port of its own.
        using var client = new ServiceClient(folder["service.json"], new TestClock());
        var acknowledged = 0;
        Guid? token;
        using (var process = await StartProgram(folder))
        {
            token = (await client.Call<CreateUserResponse>(
                "user/create_user", new CreateUserRequest { Email = "ada@example.com", Password = "secret pass" })).Token;
            try
            {
                // Has no end condition: only the broken connection leaves the loop. The count
                // rises after the reply has been checked, so an upload that was cut off is not
                // counted.
                for (; ; acknowledged++)
                {
                    // Killing from another thread lets the uploads go on, so the end can fall in
                    // the middle of one. The count equals the limit in a single round, so the kill
                    // is ordered once.
                    if (acknowledged == UploadsBeforeEnd) _ = Task.Run(process.Kill);
                    var reply = await client.Call<WriteUserScoreResponse[]>("userScores/write_user_scores", new[] { Result(acknowledged + 1) });
                    Assert.Equal(WriteUserScoreResponse.WriteUserScoreResponseErrorCode.SuccessAdded, reply[0].ErrorCode);
                }
            }
            catch (HttpRequestException)
            {
                // That was the end.
            }
            // The second program uses the same data folder and must not open it while the first
            // still has it.
            await process.WaitForExitAsync();
        }

        using var again = await StartProgram(folder);
        var stored = await client.Call<ReadUserScoresResponse>("userScores/read_user_scores", new ReadUserScoresRequest { Token = token });
        again.Kill();
        await again.WaitForExitAsync();
        // Without this, a connection that failed at the first upload would leave nothing to
        // compare, and the test would pass.
        Assert.True(acknowledged >= UploadsBeforeEnd);
        // Looks only for confirmed scores that are missing. After 104 confirmations a stored 105th
        // is allowed, since its reply may have been lost with the process.
        Assert.Empty(Enumerable.Range(1, acknowledged).Except(stored.ScoreRecords.Select(score => (int)score.GameEnumCode)));

        // Only the game code differs from call to call, which makes each upload a record of its
        // own and the expected reply SuccessAdded.
        WriteUserScoreRequest Result(int game) => new()
        {
            Token = token,
            LanguageEnumCode = 3,
            ActivityType = "va",
            TopicCode = "animals",
            GameEnumCode = game,
            Score = 1,
            Points = 30,
        };
    }

    [Fact]
    public async Task The_application_s_other_settings_are_left_alone()
    {
        using var folder = new TemporaryFolder();
        await File.WriteAllTextAsync(folder["service.json"], """{ "SupportHost": "help.example", "AccessKey": "old" }""");
        await using var service = await RunningService.Start();
        // SetUp must replace the address and the access key in the existing file and keep the
        // entries it does not own.
        service.Service.SetUp(folder["service.json"]);
        var settings = JsonNode.Parse(await File.ReadAllTextAsync(folder["service.json"]))!;
        Assert.Equal("help.example", (string?)settings["SupportHost"]);
        Assert.Equal(service.Address.GetLeftPart(UriPartial.Authority), (string?)settings["LIVE_API"]);
        Assert.NotEqual("old", (string?)settings["AccessKey"]);

        await File.WriteAllTextAsync(folder["service.json"], "{ not finished");
        // A file that can not be parsed is not overwritten: whatever its owner wrote there must
        // still be found afterwards.
        Assert.Throws<InvalidDataException>(() => service.Service.SetUp(folder["service.json"]));
        Assert.Equal("{ not finished", await File.ReadAllTextAsync(folder["service.json"]));
    }

    /// <summary>
    /// The same damage has two outcomes. The built-in service puts the file aside under the name
    /// with ".damaged" and goes on with a new one; the other refuses to start and names the file.
    /// The second case is valid JSON, so the keys themselves are checked as well.
    /// </summary>
    [Theory]
    [InlineData("keys.json", "{ not finished")]
    [InlineData("keys.json", """{ "AccessKey": "a", "SecretKey": "b" }""")]
    [InlineData("settings.json", "\0\0\0\0")]
    [InlineData("settings.json", "")]
    public async Task A_damaged_file_is_made_anew_unless_somebody_may_mend_it(string name, string text)
    {
        await using (var service = await RunningService.Start(isBuiltIn: true, files: (name, text)))
        {
            Assert.NotNull((await service.SignUp()).Token);
            Assert.Equal(text, await File.ReadAllTextAsync(Path.Combine(service.Data, name + ".damaged")));
        }
        var fault = await Assert.ThrowsAsync<InvalidDataException>(() => RunningService.Start(files: (name, text)));
        Assert.Contains(name, fault.Message);
    }

    [Fact]
    public async Task A_call_that_nobody_has_signed_is_refused_before_its_body_comes()
    {
        await using var service = await RunningService.Start();
        // If the service waited for the body, the read below would run into this limit of 30
        // seconds and fail instead of hanging.
        using var connection = new TcpClient(service.Address.Host, service.Address.Port) { ReceiveTimeout = 30_000 };
        await using var stream = connection.GetStream();
        // Promises 15,000,000 bytes and sends none. That is below the limit of 16 MiB, so only the
        // missing signature can be the reason for the refusal.
        await stream.WriteAsync("POST /phrases/save_user_phrasebook HTTP/1.1\r\nHost: norvi\r\nContent-Length: 15000000\r\n\r\n"u8.ToArray());
        using var reader = new StreamReader(stream);
        Assert.StartsWith("HTTP/1.1 401", reader.ReadLine());
    }

    [Fact]
    public void The_database_lets_go_of_what_it_has_stored()
    {
        using var folder = new TemporaryFolder();
        using var database = new Database(folder["service.sqlite"]);
        var text = Store();
        GC.Collect();
        // The database is in use until the end of the method, so any reference it had kept to the
        // stored text would still hold it here.
        Assert.False(text.IsAlive);

        // The text is made in a method that is not inlined, so no local variable of the test keeps
        // it alive through the collection.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Store()
        {
            var book = new string('x', 100_000);
            database.Execute($"INSERT INTO lessons VALUES({"one"}, {book}, {null}, {null}, {false})");
            return new WeakReference(book);
        }
    }

    [Theory]
    [InlineData("user/logout", """{"Token":"no identifier"}""", HttpStatusCode.BadRequest)]
    [InlineData("user/logout", """{"Token":""", HttpStatusCode.BadRequest)]
    [InlineData("user/logout", "null", HttpStatusCode.BadRequest)]
    [InlineData("userScores/write_user_scores", "[null]", HttpStatusCode.BadRequest)]
    [InlineData("userScores/write_user_scores", "{}", HttpStatusCode.BadRequest)]
    [InlineData("user/unheard_of", "{}", HttpStatusCode.NotFound)]
    [InlineData("phrases/save_user_phrasebook", null, HttpStatusCode.RequestEntityTooLarge)]
    public async Task What_can_not_be_understood_is_refused(string path, string? body, HttpStatusCode status)
    {
        await using var service = await RunningService.Start();
        // A null body stands for 16 × 1,048,576 + 1 = 16,777,217 spaces, one byte over the limit;
        // so long a text would not fit in an attribute.
        Assert.Equal(status, (await service.Send(path, body ?? new string(' ', (16 << 20) + 1))).Status);
    }

    [Theory]
    [InlineData("userProfile/get_reminder", -14, HttpStatusCode.OK)]
    [InlineData("userProfile/get_reminder", -16, HttpStatusCode.Unauthorized)]
    [InlineData("userProfile/get_reminder", 16, HttpStatusCode.Unauthorized)]
    [InlineData("connectionTest/test_connection", 600, HttpStatusCode.OK)]
    public async Task A_signature_is_good_for_fifteen_minutes(string path, int minutes, HttpStatusCode status)
    {
        await using var service = await RunningService.Start();
        // Only the client's clock is shifted. A signature 14 minutes old passes, 16 minutes in
        // either direction do not, and the connection test accepts even ten hours.
        using var client = new ServiceClient(service.ClientSettings, new TestClock { Ahead = TimeSpan.FromMinutes(minutes) });
        Assert.Equal(status, (await client.Send(path, null)).Status);
    }

    [Theory]
    [InlineData("time/get_server_time", null, HttpStatusCode.OK)]
    [InlineData("phrases/search_phrases", """{"QueryPhrase":"cat","SourceLang":2,"TargetLang":3}""", HttpStatusCode.OK)]
    [InlineData("connectionTest/test_connection", null, HttpStatusCode.Unauthorized)]
    public async Task Few_calls_need_no_signature(string path, string? body, HttpStatusCode status)
    {
        await using var service = await RunningService.Start();
        // The client signs as usual and the callback takes the signature out again. The connection
        // test, lenient about time above, still demands one.
        Assert.Equal(status, (await service.Send(path, body, headers => headers.Remove("Authorization"))).Status);
    }

    [Fact]
    public async Task The_log_names_calls_and_no_secrets()
    {
        await using var service = await RunningService.Start();
        var learner = await service.SignUp("ada@example.com", "my secret pass");
        // A number where text belongs makes the call fail with 400. An error message could easily
        // quote the body, so this is where a password might slip into the log.
        await service.Send("user/change_password", $$"""{"Token":"{{learner.Token}}","OldPassword":"my secret pass","NewPassword":7}""");
        await service.Call<InitiateResetPasswordResponse>("user/initiate_reset_password", new InitiateResetPasswordRequest { EmailAddress = "ada@example.com" });
        // The newest letter is the last one. The query of its link is a secret too, so the log may
        // show the path only.
        var link = RunningService.LinkIn(service.Letters[^1]);
        await service.Get(link.PathAndQuery);

        var log = string.Join('\n', service.Lines);
        Assert.Contains("POST /user/change_password 400", log);
        Assert.Contains("GET /letters/password 200", log);
        foreach (var secret in new[] { "my secret pass", learner.Token.ToString()!, link.Query }) Assert.DoesNotContain(secret, log);
        // Nor can whoever reads the database sign in with what it holds.
        var database = string.Concat(Directory.GetFiles(service.Data, "service.sqlite*").Select(RunningService.ReadShared));
        // Finding the address proves that the files were really read; otherwise the absence of the
        // secrets would mean nothing. The pattern also takes in the files that SQLite keeps beside
        // the database.
        Assert.Contains("ada@example.com", database);
        // Case is ignored because an identifier can be stored in capitals, while ToString gives
        // small letters.
        foreach (var secret in new[] { "my secret pass", learner.Token.ToString()! }) Assert.DoesNotContain(secret, database, StringComparison.OrdinalIgnoreCase);
    }

    [Fact]
    public async Task A_script_decides_how_a_call_ends()
    {
        await using var service = await RunningService.Start();
        var learner = await service.SignUp();
        var script = service.Service.Script;
        // The script is keyed by the path of the call and is changed while the service runs. Each
        // entry tries one way to end: an error code in a normal reply, a bare status, a dropped
        // connection, a delay.
        script["userAnswers/read_user_answers_all"] = new ScriptedReply { Code = 6 };
        script["userProfile/read_user_profile"] = new ScriptedReply { Status = 503 };
        script["user/logout"] = new ScriptedReply { Drops = true };
        script["userScores/read_user_scores"] = new ScriptedReply { After = TimeSpan.FromMilliseconds(150) };

        var answers = await service.Call<ReadUserAnswersResponse[]>("userAnswers/read_user_answers_all", new ReadUserAnswersRequest { Token = learner.Token });
        Assert.Equal(ReadUserAnswersResponse.ReadUserAnswersErrorCode.SystemException, Assert.Single(answers).ErrorCode);
        Assert.Equal(HttpStatusCode.ServiceUnavailable, (await service.Send("userProfile/read_user_profile", "{}")).Status);
        await Assert.ThrowsAsync<HttpRequestException>(() => service.Send("user/logout", "{}"));
        var begun = Stopwatch.GetTimestamp();
        await service.Call<ReadUserScoresResponse>("userScores/read_user_scores", new ReadUserScoresRequest { Token = learner.Token });
        // Only a lower limit is checked, since a busy machine may take any time longer.
        Assert.True(Stopwatch.GetElapsedTime(begun).TotalMilliseconds >= 150);
    }

    /// <summary>Starts the program as a person does, and waits until it has told the application where it is.</summary>
    private static async Task<Process> StartProgram(TemporaryFolder folder)
    {
        // The file is the sign of readiness, so one left by an earlier program would end the wait
        // at once.
        File.Delete(folder["service.json"]);
        var start = new ProcessStartInfo("dotnet") { RedirectStandardOutput = true };
        // Port 0 lets the system choose a free port; the program then writes its address into the
        // client settings file.
        foreach (var argument in new[]
        {
            typeof(LocalService).Assembly.Location, "--port", "0", "--data", folder["data"], "--client-settings", folder["service.json"],
        })
            start.ArgumentList.Add(argument);
        var process = Process.Start(start)!;
        try
        {
            // After 60 seconds the delay throws, and the catch below ends the process, so a failed
            // start leaves nothing running.
            using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(60));
            while (!File.Exists(folder["service.json"])) await Task.Delay(10, limit.Token);
            // The output must be read all along, or the program would block as soon as the pipe is
            // full.
            process.BeginOutputReadLine();
            return process;
        }
        catch
        {
            process.Kill();
            throw;
        }
    }
}
