using Norvi.app.activities.game;
using Norvi.app.assetmanagement;
using Norvi.Engine;

namespace Norvi.Tests.Games;

/// <summary>A game of five cards that begins by itself. Their pictures take long, arrive the last first, and one of them fails.</summary>
internal sealed class LatePicturesGame : StandardCardGameSubRoundActivity<HardGameLayout, HardGameUI>
{
    public override GameType GameActivityType => GameType.HardGame;

    protected override CardGameVoices Voices { get; } = new(default, default, default, default);

    public override int GetCardCountOnRound(int round) => 5;

    protected override void AddTopicLoaderHandlers(TopicLoader loader)
    {
        base.AddTopicLoaderHandlers(loader);
        loader.AddHandler<Sprite>(created =>
        {
            var request = (CreateTextureState)created.State!;
            After(2000 - 300 * request.ButtonIndex, () => request.Complete(request.ButtonIndex == 2 ? null : created.Asset));
        });
    }

    protected override void StartGame()
    {
        base.StartGame();
        ShowGame(RunGame);
    }
}
