using Kestrel.Tidewood.Desktop;

return CommandLine.Parse(args) switch
{
    { Error: { } error } => CommandLine.Explain(error),
    var options => Play.Run(options),
};
