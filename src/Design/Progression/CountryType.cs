namespace Kestrel.Tidewood.Design.Progression;

/// <summary>Its name is the country's code.</summary>
public sealed record CountryType : IRecord<CountryType>
{
    public Id<CountryType> Id { get; init; }
    public string Name { get; init; } = "";
    public CountryRegion Region { get; init; }
    public string Icon { get => field ?? Name; init; }
}

public enum CountryRegion { INT, EUW, EUNE, LA, OCE, RU, SEA, NA, CN }
