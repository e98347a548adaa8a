/*
 * Starts the game or its server from the command line: picks the data folder, takes the lock on
 * the world in it, then serves, plays, or leaves the work to a program that is open already. The
 * design data loads in the background meanwhile, and its errors surface where the task is waited
 * for. The using declarations are undone in reverse order, so a sample folder is deleted only
 * after log and lock are closed.
 */
using System.Diagnostics;
using System.Globalization;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Desktop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core.Application;

var options = CommandLine.Parse(args);
if (options.Error is not null) return CommandLine.PrintError(options.Error);
if (options.WantsHelp)
{
    Console.WriteLine(CommandLine.Usage);
    return 0;
}

// The process id keeps samples under one parent apart: parent "games" and process 4711 give
// games/sample-4711.
var sample = options switch
{
    { Sample: null } => null,
    { Data: { } parent } => Directory.CreateDirectory(Path.Combine(parent, $"sample-{Environment.ProcessId}")),
    _ => Directory.CreateTempSubdirectory("tidewood-sample"),
};
using var sampleRemoval = new DisposeAction(() => sample?.Delete(recursive: true));
var folders = (sample?.FullName ?? options.Data) is { } data ? new(data) : Folders.Of("Tidewood");
var design = Task.Run(() =>
{
    var usual = DesignData.Load(Path.Combine(AppContext.BaseDirectory, "content"));
    var isInGuild = options is { Sample: >= SampleStart.GuildLevel, Gallery: null, Shots: null };
    var language = options.Language ?? CultureInfo.CurrentUICulture.TwoLetterISOLanguageName;
    return options.Sample is { } level ? usual.StartingAt(level, isInGuild ? language : null) : usual;
});
if (options.Link is { } link && new LinkPipe(folders.Data).TryHandOver(link)) return 0;

using var worldLock = new WorldLock(folders);
var isOpen = !worldLock.TryTake();
if (isOpen && !options.IsServer) options = options with { OwnServer = worldLock.Server };
if (options.Server is not null) worldLock.Dispose(); // That may be another world.
else if (isOpen)
{
    var isInFront = options is { IsServer: false, Shot: null } && new LinkPipe(folders.Data).TryHandOver("");
    // Either an open window has answered, which is success, or no server is known to join, which
    // is a failure. Otherwise this start goes on as a client of the server that holds the world.
    if (isInFront || options.OwnServer is null)
    {
        Console.Error.WriteLine(isInFront
            ? "Tidewood is open already: its window comes to the front."
            : "This world is open already, in another window or server. "
                + "Close that, or choose another with --data DIR.");
        return isInFront ? 0 : 1;
    }
    options = options with { Server = options.OwnServer };
}
if (options.IsServer) return await EmbeddedServer.ServeAsync(options, folders, design, worldLock);

using var log = new LogFile(Path.Combine(folders.Logs, "game.log"), TimeProvider.System);
using var logging = Log.To(log.Write);
try
{
    var exitCode = Play.Run(options, folders, design, options switch
    {
        { Shots: { } folder } => Screenshot.OfScenes(options.Gallery ?? "", folder),
        { Shot: { } file } => Screenshot.After(options.After, file),
        _ => host => host.Run(),
    });
    if (exitCode != IRestartAppHandler.RestartExitCode) return exitCode;

    // The link has been handled; it must not be handled again.
    var again = args.Where(argument => argument != "--link" && argument != options.Link);
    // Freed before the new process starts, or that would find the world still taken. The using
    // disposes it again later, which does nothing more.
    worldLock.Dispose();
    Process.Start(Environment.ProcessPath!, again).Dispose();
    return 0;
}
catch (Exception exception)
{
    Log.Exception(typeof(Play), exception);
    Console.Error.WriteLine($"Tidewood can't go on: {exception.Message}\nMore about it is in {folders.Logs}");
    return 1;
}
