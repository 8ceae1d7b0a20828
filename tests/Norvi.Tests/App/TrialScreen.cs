using Norvi.app.activities;
using Norvi.app.ui;
using Norvi.Engine;

namespace Norvi.Tests.Application;

/// <summary>Where a trial screen fails.</summary>
public enum TrialStep
{
    Nowhere,
    Constructor,
    Initialise,
    LoadAllPrefabs,
    LayoutPrefabs,
    OnActivityLoaded,
    Remove,
}

/// <summary>The screen's state, with all that the test wants it to do.</summary>
public class TrialLayout : IActivityLayout
{
    public TrialStep FailsIn { get; set; }

    /// <summary>Each step of building it takes so many frames.</summary>
    public int FramesPerStep { get; set; }

    /// <summary>The steps that were taken, by all screens that had this state.</summary>
    public List<string> Steps { get; } = [];

    public ActivityPage.ePage Page { get; private set; }

    public void Initialise(ActivityPage.ePage page) => Page = page;

    public async Task Take(TrialStep step)
    {
        Steps.Add(step.ToString());
        for (var frame = 0; frame < FramesPerStep; frame++) await Frame.Next;
        Fail(step);
    }

    public void Fail(TrialStep step)
    {
        if (FailsIn == step) throw new InvalidDataException($"The trial screen fails in {step}.");
    }
}

/// <summary>A screen like any other, built over several frames.</summary>
public class TrialScreen : Activity<TrialLayout, TrialUI>
{
    public int BackPresses { get; private set; }

    public override async Task Initialise(TrialLayout? layout)
    {
        (ActivityUI, ActivityLayout) = (new TrialUI(), layout ?? new TrialLayout());
        await ActivityLayout.Take(TrialStep.Initialise);
        await base.Initialise(layout);
    }

    public override Task OnActivityLoaded() => ActivityLayout.Take(TrialStep.OnActivityLoaded);

    public override void GoBack() => BackPresses++;

    protected override void BeforeRemove() => ActivityLayout?.Fail(TrialStep.Remove);
}

/// <summary>A screen that is a game.</summary>
public sealed class TrialGame : TrialScreen, IGameScreen;

/// <summary>A screen that can't even be made.</summary>
public sealed class BrokenScreen : TrialScreen
{
    public BrokenScreen() => throw new InvalidDataException("The trial screen fails in its constructor.");
}

public sealed class TrialUI : ActivityUI<TrialLayout>
{
    public override Task LoadAllPrefabs(IActivityUIContext<TrialLayout> context) => context.Layout.Take(TrialStep.LoadAllPrefabs);

    public override async Task LayoutPrefabs(IActivityUIContext<TrialLayout> context)
    {
        await context.Layout.Take(TrialStep.LayoutPrefabs);
        await DynamicUIManager.UpdateUIElements(full: true);
    }
}
