/*
 * Runs the game server as a child process for load tests and reports its memory and the size of
 * its files. Start creates the data folder, launches the server and learns its address from its
 * first line of output; clients made by NewDevice then connect to that address. The process and
 * its folder last until this program exits.
 */
using System.Diagnostics;
using System.Net;
using Starlume.Services;
using Starlume.Services.Tests;

namespace Starlume.Benchmarks;

/// <summary>A server in a process of its own, with an empty data folder. It ends with the program.</summary>
internal sealed class LoadServer(Process process, DirectoryInfo data, IPEndPoint address)
{
    public IPEndPoint Address => address;

    public double Megabytes
    {
        get
        {
            // Process keeps the values it has read once; without this call later readings would
            // repeat the first.
            process.Refresh();
            return process.WorkingSet64 / 1e6;
        }
    }

    public double MostMegabytes
    {
        get
        {
            process.Refresh();
            return process.PeakWorkingSet64 / 1e6;
        }
    }

    public double MegabytesOfFiles => data.GetFiles("*", SearchOption.AllDirectories).Sum(file => file.Length) / 1e6;

    public static async Task<LoadServer> Start()
    {
        var data = Directory.CreateTempSubdirectory("starlume-load-");
        var program = Path.Combine(AppContext.BaseDirectory, "starlume-server.dll");
        // Port 0 lets the system choose a free port, which is why the address must be read from
        // the output.
        var process =
            Process.Start(
                new ProcessStartInfo("dotnet", [program, "--port", "0", "--data", data.FullName]) { RedirectStandardOutput = true })!;
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            // The folder is deleted last, when the ended process can no longer hold or write files
            // in it.
            process.Kill();
            process.WaitForExit();
            data.Delete(recursive: true);
        };
        return new(process, data, IPEndPoint.Parse((await process.StandardOutput.ReadLineAsync())!.Split(' ', ';')[2]));
    }

    /// <summary>Some address of this machine for each number.</summary>
    public static string AddressOf(int number) => $"127.1.{number / 250}.{number % 250 + 1}";

    /// <summary>A device with a token of its own.</summary>
    public HttpClient NewDevice(string from)
    {
        var client = new HttpClient(ServerRoute.To(address, from)) { BaseAddress = new Uri($"http://{ServerRoute.Host}/") };
        client.DefaultRequestHeaders.Add(Caller.TokenHeader,
            Convert.ToHexString(System.Security.Cryptography.RandomNumberGenerator.GetBytes(32)));
        return client;
    }
}
