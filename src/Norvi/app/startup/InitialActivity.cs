namespace Norvi.app.activities.splash;

/// <summary>The first screen: there is one from the start, and it shows nothing. The loading overlay lies above it.</summary>
public sealed class InitialActivity : Activity<InitialLayout, InitialUI>
{
    public override Task Initialise(InitialLayout? layout)
    {
        (ActivityUI, ActivityLayout) = (new InitialUI(), layout!);
        return Task.CompletedTask;
    }

    public override void GoBack() => throw new NotImplementedException("There is nothing before the first screen.");
}

public sealed class InitialLayout : IActivityLayout
{
    public void Initialise(ActivityPage.ePage page) { }
}

public sealed class InitialUI : ActivityUI<InitialLayout>
{
    public override Task LoadAllPrefabs(IActivityUIContext<InitialLayout> context) => Task.CompletedTask;

    public override Task LayoutPrefabs(IActivityUIContext<InitialLayout> context) => Task.CompletedTask;
}
