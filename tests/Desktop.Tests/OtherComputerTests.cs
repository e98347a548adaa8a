using System.ComponentModel;
using System.Diagnostics;

namespace Kestrel.Tidewood.Desktop.Tests;

/// <summary>Two computers with a cable between them: on Linux, network namespaces are as good.</summary>
public sealed class OtherComputerTests : IDisposable
{
    readonly DirectoryInfo home = Directory.CreateTempSubdirectory("tidewood");
    readonly string host = $"tidewood-host-{Environment.ProcessId}", guest = $"tidewood-guest-{Environment.ProcessId}";
    readonly VirtualDesktop desktop = new();
    readonly List<Process> started = [];

    public void Dispose()
    {
        foreach (var process in started)
        {
            process.Kill();
            process.WaitForExit();
            process.Dispose();
        }
        Ip($"netns del {guest}");
        Ip($"netns del {host}");
        desktop.Dispose();
        home.Delete(recursive: true);
    }

    [Fact]
    public void A_friend_needs_nothing_but_the_command_that_the_server_shows()
    {
        Assert.SkipUnless(
            OperatingSystem.IsLinux() && Environment.IsPrivilegedProcess && Ip($"netns add {host}"),
            "Two networks can't be made here: that takes Linux, root, and the program ip.");
        Ip($"netns add {guest}");
        Ip($"link add cable netns {host} type veth peer name cable netns {guest}");
        foreach (var (computer, address) in (ReadOnlySpan<(string, string)>)[(host, "10.0.0.1"), (guest, "10.0.0.2")])
        {
            Ip($"-n {computer} addr add {address}/24 dev cable");
            Ip($"-n {computer} link set cable up");
            Ip($"-n {computer} link set lo up");
        }

        var server = Start(host, "--serve");
        string? line;
        do line = server.StandardOutput.ReadLine();
        while (line?.Contains("--server https://10.0.0.1:") == false);
        Assert.NotNull(line);
        var game = Start(guest, [.. line.Trim().Split(' ')[1..], "--private"]);
        var log = Path.Combine(home.FullName, guest, "logs", "game.log");
        desktop.Until(() => game.HasExited || File.Exists(log) && File.ReadAllText(log).Contains("The player is in"));
        Assert.False(game.HasExited);
    }

    static bool Ip(string arguments)
    {
        try
        {
            using var process = VirtualDesktop.Start("ip", arguments.Split(' '));
            process.WaitForExit();
            return process.ExitCode == 0;
        }
        catch (Win32Exception)
        {
            return false; // It isn't installed.
        }
    }

    Process Start(string computer, params string[] arguments)
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Tidewood");
        var data = Path.Combine(home.FullName, computer);
        started.Add(VirtualDesktop.Start("ip", ["netns", "exec", computer, program, "--data", data, .. arguments]));
        return started[^1];
    }
}
