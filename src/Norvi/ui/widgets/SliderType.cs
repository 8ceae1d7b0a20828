namespace Norvi.app.ui;

/// <summary>What a show of slides is for.</summary>
public enum SliderType
{
    GameEndRewardsSequence = 0,
    BannerRotator = 1,
}
