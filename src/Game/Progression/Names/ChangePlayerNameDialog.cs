/*
 * Asks for a new player name and sends it to the server. OnCreated fills the field with the name
 * as the player reads it; ConfirmAsync compares the entry with that text, and SendAsync ends the
 * dialog with the name from the server's answer.
 */
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Inputs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Names;

/// <summary>Answers with the new name; with nothing, or "", if it stays as it is.</summary>
public sealed class ChangePlayerNameDialog : View<string>
{
    readonly ValidatedInputField input = new()
    {
        InvalidCharactersKey = "names.invalidCharacters", Tools = [new InputFieldCharacterLimitDisplay()],
    };

    ChangeNameLayout layout = null!;

    string ShownName =>
        Get<ILocalizationService>().Localize(PlayerNames.ToText(Get<IPlayerService>().PlayerName.Current)).Text;

    protected override void OnCreated()
    {
        var rules = Get<IBalancingDataService>().Current.Constants;
        input.Setup(rules.RegExPlayerNameFull, rules.PlayerNameLengthMin, rules.PlayerNameLengthMax);
        input.SetTextWithoutNotify(ShownName);
        layout = Add(new ChangeNameLayout("pencil", "names.player", input, rules.PlayerNameLengthMin, ConfirmAsync));
    }

    async Task ConfirmAsync()
    {
        var name = input.GetText();
        // Compared before the validity check, so an untouched name closes the dialog even if it
        // breaks the rules for a chosen one.
        if (name == ShownName) Complete("");
        else if (input.IsTextValid()) await SendAsync(name);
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
            // A refusal that the layout can explain keeps the dialog open for another try.
            if (!layout.Explain(refusal)) Complete("");
        }
    }
}
