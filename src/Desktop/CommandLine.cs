namespace Kestrel.Tidewood.Desktop;

/// <summary>What the player asked for when starting the game.</summary>
sealed record CommandLine
{
    const string Usage = """
        ./play                     play
        ./play --shot FILE         save a picture of the settled game and quit
        ./play --gallery [NAME]    show dialogs and widgets alone, with sample data
        ./play --size WIDTHxHEIGHT open the window in this size
        """;

    public string? Shot { get; init; }

    public string? Gallery { get; init; }

    public (int Width, int Height) Size { get; init; } = (1280, 720);

    public string? Error { get; init; }

    public static CommandLine Parse(IReadOnlyList<string> args)
    {
        var options = new CommandLine();
        for (var i = 0; i < args.Count; i++)
        {
            var value = i + 1 < args.Count && !args[i + 1].StartsWith("--") ? args[i + 1] : null;
            switch (args[i])
            {
                case "--shot" when value is not null: options = options with { Shot = value }; break;
                case "--gallery": options = options with { Gallery = value ?? "" }; break;
                case "--size" when SizeOf(value) is { } size: options = options with { Size = size }; break;
                default: return options with { Error = $"I don't understand {args[i]} {value}" };
            }
            if (value is not null) i++;
        }
        return options;
    }

    public static int Explain(string error)
    {
        Console.Error.WriteLine($"{error}\n\n{Usage}");
        return 2;
    }

    static (int, int)? SizeOf(string? text) =>
        text?.Split('x') is [var width, var height] && int.TryParse(width, out var w) && int.TryParse(height, out var h)
            && w > 0 && h > 0 ? (w, h) : null;
}
