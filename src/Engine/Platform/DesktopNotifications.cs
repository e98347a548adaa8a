using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Platform;

/// <summary>The player has clicked a desktop notification of the game.</summary>
public sealed record DesktopNotificationOpenedEvent : IGameEvent;

/// <summary>Notices that the desktop shows outside the game's window.</summary>
public interface IDesktopNotifications
{
    /// <summary>Ends when the notice is gone; true if the player has clicked it.</summary>
    /// <param name="dismissed">Takes it off the screen.</param>
    Task<bool> ShowAsync(string title, string body, CancellationToken dismissed);
}

/// <summary>Reaches the session's notification service through its command. No shell ever sees the texts.</summary>
public sealed class DesktopNotifications(string command) : IDesktopNotifications
{
    const string Clicked = "default";
    const int Interrupt = 2;

    /// <summary>Older versions of the command know no actions, and refuse the option.</summary>
    bool offersClick = true;

    /// <summary>Null where the desktop has no such service.</summary>
    public static DesktopNotifications? Find() =>
        Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS") is null
            ? null
            : (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator)
                .Select(folder => Path.Combine(folder, "notify-send")).Where(File.Exists)
                .Select(found => new DesktopNotifications(found)).FirstOrDefault();

    public async Task<bool> ShowAsync(string title, string body, CancellationToken dismissed)
    {
        // The command expands backslashes in the body, and the service reads the result as markup.
        var text = body.Replace(@"\", @"\\").Replace("&", "&amp;").Replace("<", "&lt;").Replace(">", "&gt;");
        string[] notice = [$"--app-name={title}", "--", title, text];
        if (offersClick && await RunAsync([$"--action={Clicked}={title}", .. notice], dismissed) is { } answer)
            return answer == Clicked;
        if (await RunAsync(notice, dismissed) is not null) offersClick = false;
        return false;
    }

    /// <summary>What the command has printed, or null if it failed.</summary>
    async Task<string?> RunAsync(string[] arguments, CancellationToken dismissed)
    {
        if (dismissed.IsCancellationRequested) return "";
        try
        {
            using var sender = Process.Start(new ProcessStartInfo(command, arguments)
            {
                RedirectStandardOutput = true, RedirectStandardError = true,
            })!;
            // Interrupted, the command takes its notice down. Killed, it would leave it on the screen.
            using var closing = dismissed.Register(() =>
            {
                if (!sender.HasExited) _ = SendSignal(sender.Id, Interrupt);
            });
            var complaint = sender.StandardError.ReadToEndAsync(CancellationToken.None);
            var output = await sender.StandardOutput.ReadToEndAsync(CancellationToken.None);
            await sender.WaitForExitAsync(CancellationToken.None);
            if (sender.ExitCode == 0 || dismissed.IsCancellationRequested) return output.Trim();
            Log.Warning<DesktopNotifications>($"{command} failed: {(await complaint).Trim()}");
        }
        catch (Win32Exception failure)
        {
            Log.Warning<DesktopNotifications>($"{command} can't be started: {failure.Message}");
        }
        return null;
    }

    [DllImport("libc", EntryPoint = "kill")]
    static extern int SendSignal(int processId, int signal);
}
