namespace Kestrel.Tidewood.Design.Progression;

/// <summary>Its name is the country's code.</summary>
public sealed record CountryType : IRecord<CountryType>
{
    /// <summary>The code that stands for no country.</summary>
    public const string Unavailable = "ZZ";

    public Id<CountryType> Id { get; init; }
    public string Name { get; init; } = "";
    public CountryRegion Region { get; init; }

    /// <summary>The picture among the game's assets.</summary>
    public string Flag => $"flags/{Name.ToLowerInvariant()}.png";
}

public enum CountryRegion { INT, EUW, EUNE, LA, OCE, RU, SEA, NA, CN }
