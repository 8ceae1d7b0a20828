/*
 * Holds two lookups by game type: a fixed table of what the help panel shows, and the start
 * actions that games hand in while the program runs. HelpPanel calls Of when it fills itself and
 * when it hides, and Start when its start button is pressed. SetStart has to be called for a game
 * before that press. A type missing from either lookup is logged and not thrown.
 */
using static Norvi.app.ui.localization.GUIDictionaryKeys;
using static Norvi.app.ui.NorviColorPallette;

namespace Norvi.app.ui;

/// <summary>How a game introduces itself: its name, what to do in it, its symbol and its colour.</summary>
public sealed record GameHelp(GUIPhraseKey Title, GUIPhraseKey Explanation, string Icon, Color Color)
{
    /// <summary>
    /// Written by key, so a second SetStart for the same game replaces the first action.
    /// </summary>
    private static readonly PerRun<Dictionary<GameType, Action>> Starts = new();

    /// <summary>
    /// Holds phrase keys, not texts; the panel translates them each time it is filled. A type
    /// listed twice would raise no error: the later entry would win.
    /// </summary>
    private static readonly Dictionary<GameType, GameHelp> Known = new()
    {
        [GameType.PhrasePractice] = new(PhraseKey_PhrasePractise, PhraseKey_Help_PhrasePractise, "UIAtlas/ActivityIcon-Practice", Purple),
        [GameType.EasyGame] = new(PhraseKey_EasyGame, PhraseKey_Help_EasyGame, "UIAtlas/ActivityIcon-Easy-Game", Yellow),
        [GameType.SpeakingGame] = new(PhraseKey_SpeakingGame, PhraseKey_Help_SpeakingGame, "UIAtlas/ActivityIcon-Speaking", Crimson),
        [GameType.HardGame] = new(PhraseKey_HardGame, PhraseKey_Help_HardGame, "UIAtlas/ActivityIcon-Hard-Game", Turqoise),
        [GameType.RecallGame] = new(PhraseKey_Recall, PhraseKey_Help_Recall, "UIAtlas/ActivityIcon-Recall", Green),
        [GameType.MemoryGame] = new(PhraseKey_MemoryGame, PhraseKey_Help_MemoryGame, "UIAtlas/ActivityIcon-Memory", Orange),
        [GameType.PhrasePracticeVideo] = new(
            PhraseKey_Phrase_Practice_Video, PhraseKey_Help_Phrase_Practice_Video, "UIAtlas/ActivityIcon-Video-Practice", Purple),
        [GameType.DialoguePracticeVideo] = new(
            PhraseKey_Dialogue_Practice_Video, PhraseKey_Help_Dialogue_Practice_Video, "UIAtlas/ActivityIcon-Video-Dialogue", Purple),
        [GameType.EasyVideoGame] = new(PhraseKey_Easy_Video, PhraseKey_Help_Easy_Video, "UIAtlas/ActivityIcon-Video-Easy-Game", Yellow),
        [GameType.HardVideoGame] = new(PhraseKey_Hard_Video, PhraseKey_Help_Hard_Video, "UIAtlas/ActivityIcon-Video-Hard-Game", Turqoise),
        [GameType.RecallVideoGame] = new(PhraseKey_Recall_Video, PhraseKey_Help_Recall_Video, "UIAtlas/ActivityIcon-Video-Recall", Green),
        [GameType.QuizGame] = new(PhraseKey_Quiz, PhraseKey_Help_Quiz, "UIAtlas/QuizIcon", Blue),
    };

    /// <summary>Null, with an error, for what is no game.</summary>
    public static GameHelp? Of(GameType game)
    {
        if (Known.TryGetValue(game, out var help)) return help;
        // With null, the panel leaves its title, text and icon unset, and hiding it switches no
        // colour.
        Log.Error($"Missing item in switch statement '{game}'");
        return null;
    }

    /// <summary>Each game says what its start button does: it sends the game's own event.</summary>
    public static void SetStart(GameType game, Action start) => Starts.Value[game] = start;

    /// <summary>
    /// Looks the action up at the press, so a game may still set or replace it after the panel has
    /// been built.
    /// </summary>
    internal static void Start(GameType game)
    {
        if (Starts.Value.TryGetValue(game, out var start)) start();
        else Log.Error($"Nobody has said how {game} starts.");
    }
}
