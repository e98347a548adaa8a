using System.ComponentModel;
using System.Diagnostics;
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
    const string Service = "org.freedesktop.Notifications", Clicked = "default";

    /// <summary>Null where the desktop has no such service.</summary>
    public static DesktopNotifications? Find() =>
        Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS") is null
            ? null
            : (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator)
                .Select(folder => Path.Combine(folder, "notify-send")).Where(File.Exists)
                .Select(found => new DesktopNotifications(found)).FirstOrDefault();

    public async Task<bool> ShowAsync(string title, string body, CancellationToken dismissed)
    {
        // The service reads the body as markup.
        var text = body.Replace("&", "&amp;").Replace("<", "&lt;").Replace(">", "&gt;");
        using var sender = Start(
            command, $"--app-name={title}", "--print-id", $"--action={Clicked}={title}", "--", title, text);
        if (sender is null) return false;

        string? id = null;
        using var closing = dismissed.Register(() =>
        {
            if (uint.TryParse(id, out _))
                Start("gdbus", "call", "--session", "--dest", Service, "--object-path",
                    "/org/freedesktop/Notifications", "--method", $"{Service}.CloseNotification", id)?.Dispose();
            sender.Kill();
        });
        id = await sender.StandardOutput.ReadLineAsync(CancellationToken.None);
        return await sender.StandardOutput.ReadLineAsync(CancellationToken.None) == Clicked;
    }

    static Process? Start(string program, params string[] arguments)
    {
        try
        {
            return Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true });
        }
        catch (Win32Exception failure)
        {
            Log.Warning<DesktopNotifications>($"{program} can't be started: {failure.Message}");
            return null;
        }
    }
}
