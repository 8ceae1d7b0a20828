using System.Globalization;
using System.Runtime.InteropServices;
using System.Runtime.Loader;

namespace Norvi.Service.Hosting;

/// <summary>
/// The service as the application starts it. Its standard input brings the keys, and ends when the application does. An address on
/// its standard error is a page for the learner, which the application opens.
/// </summary>
internal static class BuiltInRun
{
    public static async Task Serve(ServiceOptions options)
    {
        // The application waits for the first answers: what the last start had to compile is compiled on another core now.
        AssemblyLoadContext.Default.SetProfileOptimizationRoot(options.Data);
        AssemblyLoadContext.Default.StartProfileOptimization("start.profile");
        // The terminal sends these to the application too, which still has its last uploads to make.
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, static signal => signal.Cancel = true);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, static signal => signal.Cancel = true);
        using var application = new StreamReader(Console.OpenStandardInput());
        if (application.ReadLine() is not { } accessKey || application.ReadLine() is not { } secretKey) return;

        using var log = new LogFile(Path.Combine(options.Data, "service.log"));
        await using var service = await LocalService.Start(options with
        {
            Keys = (accessKey, secretKey),
            ShowLetter = static page => Console.Error.WriteLine(page.AbsoluteUri),
            Log = log.Write,
        });
        RememberPort(options.Data, service.Address.Port);
        await Task.Factory.StartNew(application.ReadToEnd, TaskCreationOptions.LongRunning);
    }

    private static void RememberPort(string folder, int port)
    {
        if (RememberedPort.Read(folder) != port) WholeFile.Write(RememberedPort.FileIn(folder), port.ToString(CultureInfo.InvariantCulture));
    }
}
