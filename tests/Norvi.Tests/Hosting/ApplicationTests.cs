namespace Norvi.Tests.Hosting;

/// <summary>Tests that run frames share the process's one scene and clock: they run one after another, when no other test does.</summary>
[CollectionDefinition(Name, DisableParallelization = true)]
public sealed class ApplicationTests
{
    public const string Name = "application";
}
