using System.Diagnostics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Desktop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core.Application;

var options = CommandLine.Parse(args);
if (options.Error is not null) return CommandLine.Explain(options.Error);

var sample = options.Sample is null ? null : Directory.CreateTempSubdirectory("tidewood-sample");
using var sampleRemoval = new Finally(() => sample?.Delete(recursive: true));
var folders = (sample?.FullName ?? options.Data) is { } data ? new(data) : Folders.Of("Tidewood");
var design = Task.Run(() =>
{
    var usual = DesignData.Load(Path.Combine(AppContext.BaseDirectory, "content"));
    return options.Sample is { } level ? usual.StartingAt(level) : usual;
});
if (options.IsServer) return await OwnServer.ServeAsync(options, folders, design);
if (options.Link is { } link && new LinkPipe(folders.Data).TryHandOver(link)) return 0;

using var log = new LogFile(Path.Combine(folders.Logs, "game.log"), TimeProvider.System);
using var logging = Log.To(log.Write);
try
{
    var exitCode = Play.Run(options, folders, design, options switch
    {
        { Shots: { } folder } => Shot.OfScenes(options.Gallery ?? "", folder),
        { Shot: { } file } => Shot.After(options.After, file),
        _ => host => host.Run(),
    });
    if (exitCode != IRestartAppHandler.RestartExitCode) return exitCode;

    // The link has been handled; it must not be handled again.
    var again = args.Where(argument => argument != "--link" && argument != options.Link);
    Process.Start(Environment.ProcessPath!, again).Dispose();
    return 0;
}
catch (Exception trouble)
{
    Log.Exception(typeof(Play), trouble);
    Console.Error.WriteLine($"Tidewood can't go on: {trouble.Message}\nMore about it is in {folders.Logs}");
    return 1;
}
