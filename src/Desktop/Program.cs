using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Desktop;
using Kestrel.Tidewood.Engine.Platform;

var options = CommandLine.Parse(args);
if (options.Error is not null) return CommandLine.Explain(options.Error);

var folders = options.Data is null ? Folders.Of("Tidewood") : new(options.Data);
var design = Task.Run(() => DesignData.Load(Path.Combine(AppContext.BaseDirectory, "content")));
if (options.IsServer) return await OwnServer.ServeAsync(options, folders, design);
return Play.Run(options, folders, design, options.Shot is { } file ? Shot.After(options.After, file) : host => host.Run());
