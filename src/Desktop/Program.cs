using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Desktop;
using Kestrel.Tidewood.Engine.Platform;

var options = CommandLine.Parse(args);
if (options.Error is not null) return CommandLine.Explain(options.Error);

var folders = options.Data is null ? Folders.Of("Tidewood") : new(options.Data);
var design = Task.Run(() => DesignData.Load(Path.Combine(AppContext.BaseDirectory, "content")));
return options.IsServer ? await OwnServer.ServeAsync(options, folders, design) : Play.Run(options, folders, design);
