using System.Globalization;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Desktop;

/// <summary>What the player asked for when starting the game.</summary>
sealed record CommandLine
{
    /// <summary>The commands of the root folder show it without building the game.</summary>
    public static string Usage
    {
        get
        {
            using var text = new StreamReader(typeof(CommandLine).Assembly.GetManifestResourceStream("usage.txt")!);
            return text.ReadToEnd().TrimEnd();
        }
    }

    public string? Shot { get; init; }

    /// <summary>Seconds until the picture is taken.</summary>
    public double After { get; init; } = 3;

    public string? Gallery { get; init; }

    /// <summary>The folder for pictures of gallery scenes.</summary>
    public string? Shots { get; init; }

    /// <summary>The level of a throw-away world. The gallery always has one.</summary>
    public int? Sample { get => field ?? ((Gallery ?? Shots) is null ? null : SampleStart.GalleryLevel); init; }

    public string? Language { get; init; }

    /// <summary>Without it, the window opens as it was left.</summary>
    public (int Width, int Height)? Size { get; init; }

    /// <summary>How much larger than usual the interface is.</summary>
    public float? Scale { get; init; }

    /// <summary>Whether to serve only, without a game.</summary>
    public bool IsServer { get; init; }

    /// <summary>Another server than the game's own.</summary>
    public ServerAddress? Server { get; init; }

    /// <summary>The server that holds the world of this folder, if one does. Nobody types it.</summary>
    public ServerAddress? OwnServer { get; init; }

    /// <summary>Null = the server makes its own.</summary>
    public string? Certificate { get; init; }

    public bool HasProxy { get => field || Proxy is not null; init; }

    /// <summary>Where players reach it.</summary>
    public ServerAddress? Proxy { get; init; }

    public int? Port { get; init; }

    public string? Data { get; init; }

    public bool IsForDevelopers => HasConsole || Sample is not null;

    /// <summary>A sample world takes developer commands too, but its pictures shall show no console button.</summary>
    public bool HasConsole { get; init; }

    /// <summary>The game's own server always has.</summary>
    public bool HasTestStore { get => field || !IsServer; init; }

    public bool IsPrivate { get; init; }

    /// <summary>Pictures and samples start with all consent refused, without a question.</summary>
    public bool AsksForConsent => Sample is null && Shot is null;

    /// <summary>No offer covers pictures and samples.</summary>
    public bool PromotesOffers => Sample is null && Shot is null;

    /// <summary>A sample's player knows the way, unless the lessons of its level shall be seen.</summary>
    public bool HasTutorial { get => field || (Sample is null && Shot is null); init; }

    public string? Link { get; init; }

    public bool WantsHelp { get; init; }

    public string? Error { get; init; }

    public static CommandLine Parse(IReadOnlyList<string> args)
    {
        var options = new CommandLine();
        for (var i = 0; i < args.Count; i++)
        {
            var value = i + 1 < args.Count && !args[i + 1].StartsWith("--") ? args[i + 1] : null;
            switch (args[i], value)
            {
                case ("--help" or "-h", _): return options with { WantsHelp = true };
                case ("--shot", not null): options = options with { Shot = value }; break;
                case ("--after", _) when double.TryParse(value, CultureInfo.InvariantCulture, out var seconds):
                    options = options with { After = seconds };
                    break;
                case ("--gallery", _): options = options with { Gallery = value ?? "" }; break;
                case ("--shots", not null): options = options with { Shots = value }; break;
                case ("--sample", _) when int.TryParse(value, out var level) && level > 0:
                    options = options with { Sample = level };
                    break;
                case ("--language", not null): options = options with { Language = value }; break;
                case ("--size", _) when SizeOf(value) is { } size: options = options with { Size = size }; break;
                case ("--scale", _)
                    when float.TryParse(value, CultureInfo.InvariantCulture, out var scale) && scale > 0:
                    options = options with { Scale = scale };
                    break;
                case ("--serve", null): options = options with { IsServer = true }; break;
                case ("--certificate", not null): options = options with { Certificate = value }; break;
                case ("--server", _) when ServerAddress.TryParse(value, out var server):
                    options = options with { Server = server };
                    break;
                case ("--server", not null): return options with { Error = ProblemOf(value) };
                case ("--port", _) when ushort.TryParse(value, out var port):
                    options = options with { Port = port };
                    break;
                case ("--data", not null): options = options with { Data = value }; break;
                case ("--developer", null): options = options with { HasConsole = true }; break;
                case ("--proxy", null): options = options with { HasProxy = true }; break;
                case ("--proxy", _) when ServerAddress.TryParse(value, out var proxy):
                    options = options with { Proxy = proxy };
                    break;
                case ("--test-store", null): options = options with { HasTestStore = true }; break;
                case ("--tutorial", null): options = options with { HasTutorial = true }; break;
                case ("--private", null): options = options with { IsPrivate = true }; break;
                case ("--link", not null): options = options with { Link = value }; break;
                default: return options with { Error = $"I don't understand {args[i]} {value}" };
            }
            if (value is not null) i++;
        }
        return options;
    }

    public static int PrintError(string error)
    {
        Console.Error.WriteLine($"{error}\n./play --help shows what there is.");
        return 2;
    }

    /// <summary>What most often gets lost when an address is copied.</summary>
    static string ProblemOf(string address) => address.StartsWith("https://", StringComparison.Ordinal)
        ? $"The end of {address} is missing or mistyped. Copy the whole address that ./serve shows."
        : $"The address {address} lacks its beginning: https://";

    static (int, int)? SizeOf(string? text) =>
        text?.Split('x') is [var width, var height] && int.TryParse(width, out var w) && int.TryParse(height, out var h)
            && w is > 0 and <= DesktopWindow.MaxSize && h is > 0 and <= DesktopWindow.MaxSize ? (w, h) : null;
}
