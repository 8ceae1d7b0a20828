/*
 * Runs the builder from the command line. Without arguments it builds the pack and then writes the
 * key constants; with --verify it prints the problems found. The exit code is 0 for success, 1 for
 * problems or a ContentFault, and 2 for other arguments.
 */
using Norvi.ContentBuilder;
using Norvi.ContentBuilder.Check;
using Norvi.ContentBuilder.Pack;
using Norvi.ContentBuilder.Tables;

try
{
    var place = Workplace.Find();
    var tables = new SourceTables(place);
    switch (args)
    {
        case []:
            await new PackBuilder(place, Recipe.Pieces(place, tables), Console.WriteLine).Build();
            KeyConstants.Write(place);
            return 0;
        case ["--verify"]:
            var problems = new PackCheck(place, tables).Problems().ToList();
            problems.ForEach(Console.Error.WriteLine);
            Console.WriteLine(problems.Count == 0 ? "the pack is complete and current" : $"{problems.Count} problems");
            return problems.Count == 0 ? 0 : 1;
        default:
            Console.Error.WriteLine("Makes the content pack from its sources. With --verify it only looks at the pack.");
            return 2;
    }
}
catch (Exception fault) when (Reason(fault) is { } reason)
{
    // Only a ContentFault, bare or inside AggregateExceptions, gets here; other exceptions keep
    // their stack trace. Of several parallel faults, the first is told.
    Console.Error.WriteLine(reason.Message);
    return 1;
}

// Work that runs in parallel wraps its faults.
static ContentFault? Reason(Exception? fault) =>
    fault is AggregateException ? Reason(fault.InnerException) : fault as ContentFault;
