using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Data.Countries;

/// <summary>Countries and their flags.</summary>
sealed class CountriesFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new CountriesService());
        game.Scene("displays/flags", () => new Grid
        {
            Columns = 21, Spacing = new(9), Children = [.. game.Options.Design.Countries.Select(Flag)],
        });
    }

    static CountryFlagLoader Flag(CountryType country)
    {
        var flag = new CountryFlagLoader();
        flag.SetFlag(country.Name);
        return flag;
    }
}
