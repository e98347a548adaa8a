using System.Globalization;
using System.Text.RegularExpressions;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Names;

/// <summary>Answers with the new name; with nothing, or "", if it stays as it is.</summary>
public sealed class ChangePlayerNameDialog : View<string>
{
    static readonly TimeSpan MatchTimeout = TimeSpan.FromSeconds(1);

    ChangeNameLayout layout = null!;

    Constants Rules => Get<IBalancingDataService>().Current.Constants;

    string ShownName =>
        Get<ILocalizationService>().Localize(PlayerNames.ToText(Get<IPlayerService>().PlayerName.Current)).Text;

    protected override void OnCreated()
    {
        var input = new TextField { Limit = Rules.PlayerNameLengthMax };
        input.SetTextWithoutNotify(ShownName);
        layout = Add(new ChangeNameLayout("pencil", "names.player", input, Rules.PlayerNameLengthMin, ConfirmAsync));
    }

    async Task ConfirmAsync()
    {
        var name = layout.Input.Text.Trim();
        if (name == ShownName) Complete("");
        else if (Regex.IsMatch(name, Rules.RegExPlayerNameFull, RegexOptions.None, MatchTimeout)) await SendAsync(name);
        else if (long.TryParse(name, CultureInfo.InvariantCulture, out _)) layout.ShowRefusal("names.atLeastOneLetter");
        else if (name is [var first, ..] && char.IsNumber(first)) layout.ShowRefusal("names.startWithLetter");
        else layout.ShowRefusal("names.invalidCharacters");
    }

    async Task SendAsync(string name)
    {
        try
        {
            var answer = await Get<INetworkService>()
                .SendNetworkMessageAsync(new ChangePlayerNameRequest { PlayerName = name }, true);
            if (answer.PlayerName != "") Complete(answer.PlayerName);
        }
        catch (NetworkException refusal)
        {
            if (refusal.StatusCode == StatusCode.NameInUse) layout.ShowRefusal("names.inUse");
            else if (refusal.StatusCode == StatusCode.NameBlocked) layout.ShowRefusal("names.blocked");
            else Complete("");
        }
    }
}
