namespace Norvi.app.system;

/// <summary>One of the things that happen, in this order, when the application starts.</summary>
internal sealed record StartupStep(int Number, string Name, Func<Task> Run)
{
    public StartupStep(int number, string name, Action run) : this(number, name, () =>
    {
        run();
        return Task.CompletedTask;
    })
    { }

    public override string ToString() => $"start-up step {Number}, {Name}";
}
