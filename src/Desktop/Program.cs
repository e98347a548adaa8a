using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Desktop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;

var options = CommandLine.Parse(args);
if (options.Error is not null) return CommandLine.Explain(options.Error);

var folders = options.Data is null ? Folders.Of("Tidewood") : new(options.Data);
var design = Task.Run(() => DesignData.Load(Path.Combine(AppContext.BaseDirectory, "content")));
if (options.IsServer) return await OwnServer.ServeAsync(options, folders, design);

using var log = new LogFile(Path.Combine(folders.Logs, "game.log"), TimeProvider.System);
using var logging = Log.To(log.Write);
try
{
    return Play.Run(options, folders, design, options.Shot is { } file ? Shot.After(options.After, file) : host => host.Run());
}
catch (Exception trouble)
{
    Log.Exception(typeof(Play), trouble);
    Console.Error.WriteLine($"Tidewood can't go on: {trouble.Message}\nMore about it is in {folders.Logs}");
    return 1;
}
