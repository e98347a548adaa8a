/*
 * Enters names through the game's own dialogs. Act looks at the kinds of the open tasks and
 * handles one name per call: the player's, else the island's, else the dog's, which needs no task.
 * All three go through Type, which opens the dialog, replaces the text and confirms.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Events.LuckyTreats;
using Kestrel.Tidewood.Game.Events.LuckyTreats.Ui;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Inputs;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Names the player and the island when somebody asks for that, and the dog.</summary>
sealed class ChoosingNames : IHabit
{
    const string Dog = "Rusty";

    public bool Act(Islander player)
    {
        // With both tasks open the player's name comes first, and the island's waits for a call
        // where that task is gone.
        var asked = player.Tasks.Select(open => open.Task.Kind).ToHashSet();
        if (asked.Contains(QuestTaskKind.ChangePlayerName)) Type(player, new ChangePlayerNameDialog(), "Robin");
        else if (asked.Contains(QuestTaskKind.ChangeIslandName))
            Type(player, new ChangeIslandNameDialog(BuildingGroundType.Home), "Robins Rest");
        else return NameDog(player);
        return true;
    }

    static bool NameDog(Islander player)
    {
        // Skipped once the dog bears the name, so this doesn't repeat after a success.
        var dog = player.Get<ILuckyTreatService>();
        return dog.IsDoghouseUnlocked() && dog.GetDogName() != Dog && player.TryByHand("dog's name", () =>
        {
            Type(player, new ChangeDogNameDialog(), Dog);
            return dog.GetDogName() == Dog;
        });
    }

    static void Type<T>(Islander player, View<T> dialog, string name)
    {
        // Not awaited, since the dialog must be open while its field is filled in below.
        _ = player.Island.Start(() => player.Get<IUiStackingService>().AskAsync(dialog));
        player.Press(player.See<ValidatedInputField>());
        // Selects the old text, so that typing replaces it instead of adding to it.
        player.Hand.Press(Key.A, held: Key.LeftControl);
        player.Hand.Type(name);
        player.Press(dialog.Find<ChangeNameLayout>()!.Confirm);
        player.Hand.RunFor(.5);
        player.LookUp();
    }
}
