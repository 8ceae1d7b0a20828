using System.Reflection;

namespace Norvi.Tests.Hosting;

/// <summary>
/// Tests of the application run one after another in their process, so <c>./test</c> starts several processes, and gives each its
/// share of the classes.
/// </summary>
internal static class Share
{
    private const string Option = "--share=";

    /// <summary>Turns <c>--share=2/4</c> into a filter for the second of every four classes; other arguments stay as they are.</summary>
    public static string[] Resolve(string[] arguments)
    {
        if (arguments is not [var only] || !only.StartsWith(Option, StringComparison.Ordinal)) return arguments;
        var numbers = Array.ConvertAll(only[Option.Length..].Split('/'), int.Parse);
        var classes = typeof(Share).Assembly.GetTypes()
            .Where(type => !type.IsAbstract && type.GetMethods().Any(method => method.IsDefined(typeof(FactAttribute))))
            .Select(type => type.FullName!)
            .Order(StringComparer.Ordinal);
        return ["--no-progress", "--filter-class", .. classes.Where((_, index) => index % numbers[1] == numbers[0] - 1)];
    }
}
