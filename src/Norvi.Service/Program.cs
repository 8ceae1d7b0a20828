/*
 * Runs the service from the command line, either handing over to BuiltInRun or starting a
 * LocalService and waiting until it is stopped, with exit code 0 for help or a normal end and 1
 * for the expected kinds of failure, of which only the message is shown.
 */
using Norvi.Service.Hosting;

if (args.Contains("--help"))
{
    Console.WriteLine(ServiceOptions.Help);
    return 0;
}
try
{
    var options = ServiceOptions.Read(args);
    if (options.IsBuiltIn)
    {
        await BuiltInRun.Serve(options);
        return 0;
    }
    options = options with { Log = line => Console.WriteLine($"{DateTime.Now:HH:mm:ss} {line}") };
    // Disposed when the try block is left, so also when waiting or printing throws.
    await using var service = await LocalService.Start(options);
    Console.WriteLine($"The service answers at {service.Address}. Ctrl+C ends it.");
    Console.WriteLine($"Its data lies in {options.Data}");
    Console.WriteLine(options.Content is { } content ? $"Its topics come from {content}" : "It has no topics: --content names their folder.");
    if (options.ClientSettings is { } settings) Console.WriteLine($"The application is set up for it in {settings}");
    await service.UntilStopped();
    return 0;
}
catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or InvalidDataException or ArgumentException)
{
    Console.Error.WriteLine(fault.Message);
    return 1;
}
