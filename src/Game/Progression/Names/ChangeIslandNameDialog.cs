/*
 * Asks for an island's new name and sends it to the server. OnCreated sets the input's rules and
 * puts it into a ChangeNameLayout, whose confirm button runs ConfirmAsync. That either closes the
 * dialog, leaves it open or goes on to SendAsync, where the server's answer decides.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Inputs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Names;

/// <summary>Gives an island another name.</summary>
public sealed class ChangeIslandNameDialog(Id<BuildingGroundType> island) : View<bool>
{
    readonly ValidatedInputField input = new()
    {
        InvalidCharactersKey = "names.given.invalidCharacters", Tools = [new InputFieldCharacterLimitDisplay()],
    };

    ChangeNameLayout layout = null!;

    /// <summary>
    /// Localized anew on each read, so confirming compares with the name of that moment. An id
    /// below 1 stands for no island and gives an empty text.
    /// </summary>
    string CurrentName => island.Value < 1
        ? ""
        : Get<ILocalizationService>().Localize(Get<IPlayerService>().IslandName(island).Current).Text;

    protected override void OnCreated()
    {
        var rules = Get<IBalancingDataService>().Current.Constants;
        input.Setup(rules.RegExIslandNameFull, rules.IslandNameLengthMin, rules.IslandNameLengthMax);
        input.SetTextWithoutNotify(CurrentName);
        layout = Add(new ChangeNameLayout("island", "names.island", input, rules.IslandNameLengthMin, ConfirmAsync));
        layout.Confirm.Add(new UiElementRegisterer(UiElementType.ChangeIslandNameConfirmButton));
    }

    async Task ConfirmAsync()
    {
        var name = input.GetText();
        // Comes before the validity check, so an unchanged name closes the dialog without a
        // request, even if today's rules would refuse it.
        if (name == CurrentName) CompleteWithDefault();
        else if (input.IsTextValid()) await SendAsync(name);
    }

    async Task SendAsync(string name)
    {
        if (island.Value < 1)
        {
            Log.Error<ChangeIslandNameDialog>($"{Name} tried setting island name for id {island.Value}");
            CompleteWithDefault();
            return;
        }
        try
        {
            var request = new ChangeIslandNameRequest { BalancingId = island.Value, Name = name };
            var answer = await Get<INetworkService>().SendNetworkMessageAsync(request, isShared: true);
            if (answer.Island is not null) Complete(true);
        }
        catch (NetworkException refusal)
        {
            // A name in use or blocked is explained at the field, and the dialog stays open for
            // another try. Other refusals close it without success.
            if (!layout.Explain(refusal)) CompleteWithDefault();
        }
    }
}
