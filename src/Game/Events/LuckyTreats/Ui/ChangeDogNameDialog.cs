/*
 * Asks for a name, checks it against the rules in the design constants and sends it through the
 * treat service, closing with true once that succeeds.
 */
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Inputs;

namespace Kestrel.Tidewood.Game.Events.LuckyTreats.Ui;

/// <summary>Gives the dog another name. It stays open until one is accepted.</summary>
sealed class ChangeDogNameDialog : View<bool>
{
    readonly ValidatedInputField input = new() { InvalidCharactersKey = "names.given.invalidCharacters" };
    ChangeNameLayout layout = null!;

    protected override void OnCreated()
    {
        var rules = Get<IBalancingDataService>().Current.Constants;
        input.Setup(rules.RegExIslandNameFull, rules.LuckyTreatDogNameLengthMin, rules.LuckyTreatDogNameLengthMax);
        // Filling in the present name is not the player's typing, so it raises no change.
        input.SetTextWithoutNotify(Get<ILuckyTreatService>().GetDogName());
        layout = Add(new ChangeNameLayout(
            DogModels.Icon, "doghouse.name", input, rules.LuckyTreatDogNameLengthMin, ConfirmAsync));
    }

    async Task ConfirmAsync()
    {
        // An invalid text sends nothing and leaves the dialog open.
        if (!input.IsTextValid()) return;
        try
        {
            await Get<ILuckyTreatService>().RenameDogAsync(input.GetText());
            Complete(true);
        }
        catch (NetworkException refusal)
        {
            // A refusal that the layout can explain leaves the dialog open for another try; any
            // other closes it with its default answer.
            if (!layout.Explain(refusal)) CompleteWithDefault();
        }
    }
}
