using System.Text.Json.Nodes;
using Norvi.app.events.login;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.io;
using Norvi.util.json;
using static Norvi.shared.models.AuthenticateUserResponse;

namespace Norvi.Tests.Progress;

/// <summary>Two learners, and their files as they lie on the disk.</summary>
internal static class LearnerFiles
{
    public static readonly Guid Anna = Guid.Parse("a0000000-0000-4000-8000-000000000001");
    public static readonly Guid Ben = Guid.Parse("b0000000-0000-4000-8000-000000000002");

    /// <summary>The session that a learner gets in these tests.</summary>
    public static Guid TokenOf(Guid learner) => learner == Guid.Empty ? Guid.Empty : Guid.Parse("7" + learner.ToString()[1..]);

    public static void SignIn(Guid learner)
    {
        // Whoever signs in has started the application before.
        _ = UserDataManager.HasLocalProfile;
        EventQueue.SendEvent(new LoginResponseEvent(
            AuthenticateUserErrorCode.Success, TokenOf(learner), learner, null, null, Clock.UtcNow.AddDays(30)));
    }

    /// <summary>Writes a file as an earlier run has left it: encrypted for a learner, in the clear for a guest.</summary>
    public static void Write(string name, string text, Guid learner = default)
    {
        var path = LocalDataHelper.GetLocalPath(name, learner);
        if (learner == Guid.Empty) File.WriteAllText(path, text);
        else EncryptedFileHelper.WriteEncrypted(path, text);
    }

    public static string Read(string name, Guid learner = default)
    {
        var path = LocalDataHelper.GetLocalPath(name, learner);
        return learner == Guid.Empty ? File.ReadAllText(path) : EncryptedFileHelper.ReadEncrypted(path);
    }

    public static void AssertSameJson(string expected, string actual)
    {
        var (wanted, found) = (JsonNode.Parse(expected), JsonNode.Parse(actual));
        Assert.True(JsonNode.DeepEquals(wanted, found), $"Expected {wanted!.ToJsonString()}\nbut found {found!.ToJsonString()}");
    }
}
