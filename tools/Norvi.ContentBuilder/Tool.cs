using System.ComponentModel;
using System.Diagnostics;

namespace Norvi.ContentBuilder;

/// <summary>Runs the outside programs that speak, encode and make sounds.</summary>
public static class Tool
{
    /// <summary>Runs a program to its end and hands over what it wrote.</summary>
    /// <param name="input">Writes what the program reads.</param>
    public static async Task<byte[]> Run(string program, IEnumerable<string> arguments, Func<Stream, Task>? input = null)
    {
        var start = new ProcessStartInfo(program, arguments)
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        using var process = Start(start);
        var errors = process.StandardError.ReadToEndAsync();
        using var output = new MemoryStream();
        var reading = process.StandardOutput.BaseStream.CopyToAsync(output);
        try
        {
            if (input is not null)
                await input(process.StandardInput.BaseStream);
            process.StandardInput.Close();
        }
        catch (IOException)
        {
            // A program that stops reading has failed: its exit code and message tell more than the broken pipe.
        }
        catch
        {
            process.Kill();
            throw;
        }

        await Task.WhenAll(reading, errors, process.WaitForExitAsync());
        return process.ExitCode == 0
            ? output.ToArray()
            : throw new ContentFault($"{program} ended with {process.ExitCode}: {errors.Result.Trim()}");
    }

    private static Process Start(ProcessStartInfo start)
    {
        try
        {
            return Process.Start(start)!;
        }
        catch (Win32Exception fault)
        {
            throw new ContentFault($"{start.FileName} is missing; on Debian: apt-get install espeak-ng ffmpeg sox", fault);
        }
    }
}
