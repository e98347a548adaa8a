/*
 * Holds a country code and shows its flag and name, for a guild form or for the player's own
 * profile. Reload fetches the code from the server, and ChooseAsync lets the player pick another
 * unless a limit makes them wait. Both write through SelectedCountryCode, whose setter updates the
 * display. They also share the version counter, which drops the answer of a load that a later load
 * or choice has overtaken. A player's choice is shown first and sent afterwards, and is taken back
 * if no answer comes.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Countries;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Inputs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Forms;

/// <summary>A flag and its country's name. A press lets the player choose another, a few times a day.</summary>
public sealed class CountrySelector : SelectionField
{
    readonly CountryFlagLoader flag;

    /// <summary>Counts loads and choices, so that a late answer doesn't undo a newer one.</summary>
    int version;

    /// <summary>
    /// Goes through the private constructor because the same loader must reach both the base class
    /// and the field.
    /// </summary>
    public CountrySelector() : this(new CountryFlagLoader(57) { ShouldDisableWhenUnavailable = true }) { }

    CountrySelector(CountryFlagLoader flag) : base(flag)
    {
        this.flag = flag;
        ActionAsync = ChooseAsync;
    }

    /// <summary>A guild's country is only kept, for its form to send. The player's own is sent at once.</summary>
    public bool IsGuildCountry { get; init; }

    public string SelectedCountryCode
    {
        get;
        set
        {
            // The code is kept even if no country is found for it, as with an empty one; the flag
            // and the name then stay as they were.
            field = value;
            if (!Get<ICountriesService>().TryGetCountryBalancingAsset(value, out var country)) return;
            flag.SetFlag(value);
            Shows = CreateText(country.NameKey());
        }
    } = "";

    DesignData Design => Get<IBalancingDataService>().Current;

    IGuildService Guilds => Get<IGuildService>();

    /// <summary>Asks the server for the country. A guild that is being founded begins with the player's.</summary>
    public void Reload() => InBackground(async () =>
    {
        // If a first load holds 1 and a choice then raises version to 2, the load's answer no
        // longer matches and is dropped. The destroyed check covers a field that has gone away
        // during the wait.
        var asked = ++version;
        var code = await (IsGuildCountry && Guilds.IsPlayerInGuild ? LoadGuildCountryAsync() : LoadOwnCountryAsync());
        if (!IsDestroyed && asked == version) SelectedCountryCode = code;
    });

    protected override void OnCreated()
    {
        // Only the text is a placeholder; SelectedCountryCode stays empty until a load or a choice
        // sets it.
        Shows = CreateText($"countries.{CountryType.Unavailable}");
        Reload();
    }

    async Task<string> LoadGuildCountryAsync()
    {
        var guilds = Guilds;
        // Shows the country known so far while the request runs. Reload has just checked that
        // there is a guild; after the wait it may be gone, hence the null check below.
        SelectedCountryCode = guilds.CurrentGuild!.CountryCode;
        await guilds.GetGuildInfoAsync();
        return guilds.CurrentGuild?.CountryCode ?? "";
    }

    async Task<string> LoadOwnCountryAsync()
    {
        var request = new PlayerProfileRequest { PlayerId = Get<IPlayerService>().PlayerId.Current };
        return (await Get<INetworkService>().SendNetworkMessageAsync(request)).CountryCode;
    }

    async Task ChooseAsync()
    {
        // Asked before the dialog opens, so that nobody picks a country only to be turned down by
        // the limit.
        if (GetWait() is > 0 and var seconds)
        {
            await Get<IFloatingTextService>().ShowTextAsync(
                this, CreateText("country.maxChangesReached", CreateDurationFixed(seconds)));
            return;
        }
        var code = await SelectionDialog.ShowSelectionAsync(
            Get<IUiStackingService>(), Entries(), CreateText("guildForm.country"), "country.limited");
        if (IsDestroyed || code == "" || IsSelected(code)) return;
        // Must be read before the assignment below, as it is what a failed request goes back to.
        var before = SelectedCountryCode;
        // Makes a load that is still under way stale, or its answer would overwrite the choice.
        version++;
        SelectedCountryCode = code;
        if (IsGuildCountry) return;

        var counters = Get<IPlayerActionCountersService>();
        var request = new ChangePlayerCountryCodeRequest { CountryCode = code };
        var answer = await Get<IPlayerRequests>().AskAsync(request, this);
        // Takes over the counter from the answer, so that the next GetWait reckons with this
        // change.
        if (answer?.ActionCounter is { } counter) counters.SetPlayerActionCounter(counter);
        // An empty former code would leave the new flag and name standing, since the setter finds
        // no country for it, so the unavailable one takes its place.
        if (answer is null && !IsDestroyed) SelectedCountryCode = before == "" ? CountryType.Unavailable : before;
    }

    /// <summary>Seconds until the country may change again; 0 if it may now.</summary>
    int GetWait()
    {
        if (IsGuildCountry)
            return Guilds.IsPlayerInGuild
                && Design.GuildActionCounters.Find(Design.Guild.CountryChangeCounter) is { } guildLimit
                    ? Guilds.GetTimeInSecondsUntilNextReset(guildLimit)
                    : 0;
        var counters = Get<IPlayerActionCountersService>();
        // The player waits only once the limit is reached. A counter missing from the design data
        // means no wait.
        return Design.PlayerActionCounters.Find(Design.Constants.CountryChangeCounter) is { } limit
            && counters.IsActionLimitReached(limit)
                ? counters.GetTimeInSecondsUntilNextReset(limit.Id.Value)
                : 0;
    }

    /// <summary>"No country" first, then by name.</summary>
    List<SelectionData> Entries()
    {
        var available = new List<Id<CountryType>>();
        Get<ICountriesService>().GetAvailableCountries(available);
        var localization = Get<ILocalizationService>();
        // False sorts before true, which puts the unavailable country on top; the others follow by
        // translated name in the order of the game's language. Ids without design data are dropped
        // by OfType.
        return
        [
            .. available.Select(id => Design.Countries.Find(id)).OfType<CountryType>()
                .OrderBy(country => country.Name != CountryType.Unavailable)
                .ThenBy(country => localization.Text(country.NameKey()), localization.Language.Current.NameOrder)
                .Select(country => new SelectionData(
                    country.Name, "", CreateText(country.NameKey()), IsSelected(country.Name))
                {
                    Image = country.Name == CountryType.Unavailable ? "" : country.Flag,
                }),
        ];
    }

    /// <summary>Whoever has never had a country needn't spend a change on having none.</summary>
    bool IsSelected(string code) => code.Equals(
        SelectedCountryCode == "" ? CountryType.Unavailable : SelectedCountryCode, StringComparison.OrdinalIgnoreCase);
}
