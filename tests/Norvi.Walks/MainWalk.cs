/*
 * Takes one learner through the real program twice over the same folder. The first window signs
 * up, practises with a picture topic and a video topic, plays a game and closes; the second must
 * find the learner signed in with the same points. The text of the points is all that is carried
 * in memory from one to the other, the rest has to come from the data folder.
 */
using System.Runtime.InteropServices;

namespace Norvi.Walks;

/// <summary>What every change must pass: one of each thing that only the real window, devices and processes can show.</summary>
internal static class MainWalk
{
    public static void Run(string folder)
    {
        string points;
        // This window must be gone before the second one opens, since both use the same socket
        // path, sound files and data folder.
        using (var window = new RealWindow(folder))
        {
            var learner = new Learner(window);
            window.UntilShown(Learner.Home);
            // SavePicture answers with the number of colours, so a blank or plain window stays
            // below the limit.
            Walk.Step("The home screen is painted", () => Walk.Expect(window.SavePicture(Path.Combine(folder, "home.png")) > 200, "It is empty."));
            Walk.Step("Sign up", learner.SignUp);
            Walk.Step("Practise a phrase with a recording", () =>
            {
                learner.OpenLanguage(Learner.French);
                window.Click("topic-animals-va");
                learner.Start("PhrasePractice");
                learner.Practise();
                Walk.Expect(Peak(window.PlayedPath) > .05f, "Nothing was played.");
            });
            Walk.Step("Play a clip of a video topic", () =>
            {
                learner.OpenVideoTopic();
                learner.Start("PhrasePracticeVideo");
                window.Until(view => view.ShowsVideo, "a picture of the video");
                learner.Practise();
            });
            Walk.Step("Hand a link to a second start", () => learner.OpenTopic("animals"));
            Walk.Step("Finish the easy game", () =>
            {
                learner.Start("EasyGame");
                learner.PlayToTheEnd();
                learner.LeaveScore();
            });
            points = Points(window, learner);
            // The text begins with the number, so "0 Points" fails here and "40 Points" passes.
            Walk.Expect(!points.StartsWith('0'), "The game has brought no points.");
            Walk.Step("Open the settings", () =>
            {
                window.Click("m_SettingsButton");
                window.UntilShown("SettingsActivity");
            });
            Walk.Step("Close", window.Close);
        }

        using var again = new RealWindow(folder);
        Walk.Step($"Start again, signed in with {points}", () =>
        {
            var learner = new Learner(again);
            learner.GoToLanguages();
            Walk.Expect(again.Look().Find("loginButton") is null, "Nobody is signed in.");
            Walk.Expect(Points(again, learner) == points, "The points have changed.");
            again.Close();
        });
    }

    private static string Points(RealWindow window, Learner learner)
    {
        learner.OpenLanguage(Learner.French);
        return window.UntilShown(Learner.Home).Texts.First(text => text.EndsWith(" Points", StringComparison.Ordinal));
    }

    private static float Peak(string samples)
    {
        // The program still has the file open and goes on writing to it, so the sharing must allow
        // for a writer.
        using var file = new FileStream(samples, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        var bytes = new byte[file.Length];
        file.ReadExactly(bytes);
        // The cast drops an incomplete last sample: 10 bytes give 2 floats. An empty file gives 0,
        // which counts as silence.
        return MemoryMarshal.Cast<byte, float>(bytes).ToArray().DefaultIfEmpty().Max();
    }
}
