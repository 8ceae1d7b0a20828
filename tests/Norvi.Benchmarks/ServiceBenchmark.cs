/*
 * Times calls from a client to a service that runs in this process. MeasureAsync writes the
 * phrases, starts the service on them, makes a client from the settings path that the service was
 * given, and hands it to the delegate of the instance. Upload gives the total of all its calls,
 * FindPhrase the median of single ones. Both do their preparation before the clock starts.
 */
using System.Diagnostics;
using Norvi.Service.Hosting;
using Norvi.shared.core;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.Tests.Service;

namespace Norvi.Benchmarks;

/// <summary>Calls of the local web service, over a real port.</summary>
internal sealed class ServiceBenchmark : Benchmark
{
    private const int Scores = 200;
    private const int Phrases = 10_000;

    private readonly Func<ServiceClient, Task<double>> measure;

    private ServiceBenchmark(string name, double limit, Func<ServiceClient, Task<double>> measure) : base(name, limit, "ms") => this.measure = measure;

    /// <summary>200 uploads of one score, one after another.</summary>
    public static ServiceBenchmark Uploads { get; } = new("uploads", 2000, Upload);

    /// <summary>A search among 10,000 phrases that finds the last one.</summary>
    public static ServiceBenchmark Search { get; } = new("phrase-search", 50, FindPhrase);

    /// <summary>
    /// Measure is synchronous, so it blocks here until the service has been disposed of too.
    /// </summary>
    public override double Measure() => MeasureAsync().GetAwaiter().GetResult();

    private async Task<double> MeasureAsync()
    {
        using var folder = new TemporaryFolder();
        using var topics = new TopicFolder();
        // The bundle has to be on disk before the service starts with this folder as its content.
        topics.WriteBundle("va-everything-common-1", [.. Enumerable.Range(0, Phrases).Select(number =>
            ($"p{number}", $"The number {number} of many phrases", $"La phrase {number} de beaucoup"))]);
        await using var service = await LocalService.Start(new ServiceOptions
        {
            Port = 0,
            Data = folder["data"],
            Content = topics.Path,
            ClientSettings = folder["service.json"],
        });
        // This path is the ClientSettings of the service. With port 0 the system picks a free
        // port, so the client can't know the address beforehand.
        using var client = new ServiceClient(folder["service.json"], new DefaultTimeProvider());
        return await measure(client);
    }

    private static async Task<double> Upload(ServiceClient client)
    {
        var learner = await client.Call<CreateUserResponse>("user/create_user", new CreateUserRequest { Email = "ada@example.com", Password = "secret pass" });
        var begun = Stopwatch.GetTimestamp();
        // Each call is awaited before the next, and each has a topic of its own. The limit of 2000
        // ms for 200 calls leaves 10 ms for one.
        for (var number = 0; number < Scores; number++)
        {
            await client.Call<WriteUserScoreResponse[]>("userScores/write_user_scores", new[]
            {
                new WriteUserScoreRequest
                {
                    Token = learner.Token,
                    LanguageEnumCode = 3,
                    ActivityType = "va",
                    TopicCode = $"topic{number}",
                    GameEnumCode = 2,
                    Score = 0.5f,
                    Points = 15,
                },
            });
        }
        return Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
    }

    private static async Task<double> FindPhrase(ServiceClient client)
    {
        // The query is "9999". Among the numbers 0 to 9999 only the last contains it.
        var request = new SearchPhrasesRequest { QueryPhrase = $"{Phrases - 1}", SourceLang = 2, TargetLang = 3, AudioFormat = "mp3" };
        // The first one waits until the phrases are read.
        await client.Call<SearchPhrasesResponse>("phrases/search_phrases", request);
        return MedianMilliseconds(_ => client.Call<SearchPhrasesResponse>("phrases/search_phrases", request).GetAwaiter().GetResult(), runs: 30);
    }
}
