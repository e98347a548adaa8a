using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Data.Countries;

/// <summary>The countries that players and guilds can choose, by their codes.</summary>
public interface ICountriesService
{
    /// <summary>Codes are compared case-sensitively.</summary>
    bool TryGetCountryBalancingAsset(string? code, [NotNullWhen(true)] out CountryType? country);

    /// <summary>Appends to the list, in the order of the design data.</summary>
    void GetAvailableCountries(ICollection<Id<CountryType>> countries);
}

sealed class CountriesService : GameService, ICountriesService
{
    readonly OrderedDictionary<string, Id<CountryType>> idsByCode = [];

    public bool TryGetCountryBalancingAsset(string? code, [NotNullWhen(true)] out CountryType? country)
    {
        country = code is not null && idsByCode.TryGetValue(code, out var id) ? Design.Countries.Find(id) : null;
        return country is not null;
    }

    public void GetAvailableCountries(ICollection<Id<CountryType>> countries)
    {
        foreach (var id in idsByCode.Values) countries.Add(id);
    }

    protected override void Initialize()
    {
        if (Design.Countries.Count == 0)
            Log.Error<CountriesService>("Could not find balancing data for assets of type CountryBalancingAsset");
        foreach (var country in Design.Countries) idsByCode.TryAdd(country.Name, country.Id);
    }
}
