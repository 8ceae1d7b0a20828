/*
 * Answers the form posts of the lms route with plain text and keeps what they report in the
 * lessons table. Offer reads three form fields, Answer carries out the command in one transaction,
 * Describe renders the stored state for getparam and ReadValues parses what putparam sends. A
 * session needs no earlier registration: the first command that names it makes its row. It then
 * takes commands until exitau marks it completed, after which it gets only an error.
 */
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Norvi.Service.Hosting;
using Norvi.Service.Storage;

namespace Norvi.Service.Partners;

/// <summary>
/// Plays a learning-management system that has sent a learner to a lesson. It remembers what the application reports of each session,
/// until that is ended.
/// </summary>
internal sealed class LearningManagement(HostSettings settings, Database database)
{
    private const string Success = "error=0\r\nerror_text=Successful\r\n";

    public void Offer(IEndpointRouteBuilder routes) => routes.MapPost("lms", async context =>
    {
        var form = await context.Request.ReadForm();
        context.Response.ContentType = "text/plain; charset=utf-8";
        // Interpolation turns a null field into an empty text, which Answer refuses, be it the
        // session or the command.
        await context.Response.WriteAsync(Answer($"{form["command"]}", $"{form["session_id"]}", $"{form["aicc_data"]}"));
    });

    private string Answer(string command, string session, string data) => database.InTransaction(() =>
    {
        if (session.Length == 0) return Fail("Invalid session");
        // Leaves an existing row with its completed flag alone. The row has to exist before the
        // switch, because putparam and exitau only update and Describe reads a first row.
        database.Execute($"INSERT OR IGNORE INTO lessons(session, completed) VALUES({session}, {false})");
        if (database.Any($"SELECT 1 FROM lessons WHERE session = {session} AND completed"))
            return Fail("Session was previously completed!");

        switch (command.ToLowerInvariant())
        {
            case "getparam":
                return Success + Describe(session);
            case "putparam":
                var values = ReadValues(data);
                // A key that was not sent gives null, and coalesce then keeps the stored value:
                // data with nothing but a score leaves status and game_status as they were. A key
                // sent with nothing after its equals sign is an empty text, not null, and does
                // overwrite.
                database.Execute($"""
                    UPDATE lessons SET status = coalesce({values.GetValueOrDefault("core.lesson_status")}, status),
                        score = coalesce({values.GetValueOrDefault("core.score")}, score),
                        game_status = coalesce({values.GetValueOrDefault("core_lesson.game_status")}, game_status)
                    WHERE session = {session}
                    """);
                return Success;
            case "exitau":
                database.Execute($"UPDATE lessons SET completed = {true} WHERE session = {session}");
                return Success;
            default:
                return Fail("Invalid command");
        }
    });

    private string Describe(string session)
    {
        var (status, score, games) = database.First(
            $"SELECT status, score, game_status FROM lessons WHERE session = {session}",
            row => (row.OptionalText(0), row.OptionalText(1), row.OptionalText(2)));
        return $"""
            [Core]
            lesson_status={status ?? "not+attempted"}
            score={score}
            [Core_Vendor]
            dest={settings.Lesson}
            [Core_Lesson]
            game_status={games}

            """.ReplaceLineEndings("\r\n");
    }

    private static string Fail(string reason) => $"error=1\r\nerror_text={reason}\r\n";

    /// <summary>The values by section and name. They stay encoded as they came, for that is how they are sent back.</summary>
    private static Dictionary<string, string> ReadValues(string text)
    {
        var values = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        var section = "";
        // The trimming also takes the carriage return off each line. "[Core]" followed by
        // "Score=80" is kept as "Core.Score", which the lookup of "core.score" finds because the
        // dictionary ignores case. Only the first equals sign divides a line, a line without one
        // is skipped, and a repeated key keeps its last value.
        foreach (var line in text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (line is ['[', .. var name, ']']) section = name + ".";
            else if (line.Split('=', 2) is [var key, var value]) values[section + key] = value;
        }
        return values;
    }
}
