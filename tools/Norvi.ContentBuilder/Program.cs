using Norvi.ContentBuilder;
using Norvi.ContentBuilder.Pack;

try
{
    var place = Workplace.Find();
    await new PackBuilder(place, Recipe.Pieces(place)).Build();
    KeyConstants.Write(place);
    return 0;
}
catch (Exception fault) when (Reason(fault) is { } reason)
{
    Console.Error.WriteLine(reason.Message);
    return 1;
}

// Work that runs in parallel wraps its faults.
static ContentFault? Reason(Exception? fault) => fault is AggregateException ? Reason(fault.InnerException) : fault as ContentFault;
