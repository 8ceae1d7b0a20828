/// <summary>The games, and the number by which stored scores and the service know each.</summary>
public enum GameType
{
    PhrasePractice = 1,
    EasyGame = 2,
    SpeakingGame = 3,
    HardGame = 4,
    RecallGame = 5,
    MemoryGame = 6,
    PhrasePracticeVideo = 7,
    DialoguePracticeVideo = 8,
    EasyVideoGame = 9,
    HardVideoGame = 10,
    RecallVideoGame = 11,
    QuizGame = 12,
}
