/*
 * Registers gallery scenes that open the friendship dialogs with made-up friendships, so that each
 * state can be seen without playing up to it. Dialog builds the view from a resident, a level and
 * points, and Once plays a further step on views whose state needs one.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.Npcs;

namespace Kestrel.Tidewood.Game.Quests.Friendships.Dialogs;

/// <summary>Gallery scenes of the friendship dialog in each of its states.</summary>
static class FriendshipScenes
{
    public static void AddTo(GameSetup game)
    {
        var design = game.Options.Design;
        game.Scene("friendship/dialog", () => Dialog("pim", level: 1, points: 10));
        game.Scene("friendship/requirements", () => Dialog("isaura", level: 4, points: 210, given: 3));
        game.Scene("friendship/best", () => Dialog("wren", level: 5, points: 300));
        // The old level and points repeat those of the dialog, so the bar starts where the dialog
        // left it. The handler is inactive until it plays, hence inactiveToo.
        game.Scene("friendship/levelUp", () => Once(Dialog("juno", level: 1, points: 10), dialog => dialog
            .Find<FriendshipLevelUpHandler>(inactiveToo: true)!.ShowLevelUpAsync(2, 35, 1, 10, design.Npcs["juno"])));
        game.Scene("friendship/thanks", () => Once(Dialog("teo", level: 2, points: 30), dialog => dialog
            .ShowAppreciationAsync(design.NpcPresents["brassCompass"])));
        game.Scene("friendship/presents", () => new NpcPresentInventoryDialog(design.Npcs["bram"], parent: null));
        // Presses a present's cell as a player would, to get from the list to what follows.
        game.Scene("friendship/present", () => Once(new NpcPresentInventoryDialog(design.Npcs["bram"], parent: null),
            dialog => dialog.Find<NpcPresentInventoryCellView>()!.Find<PressArea>()!.PressAsync()));

        FriendshipDialog Dialog(string name, int level, int points, int given = 0)
        {
            var npc = design.Npcs[name];
            var friendship = new Friendship
            {
                Level = level, Points = points, PresentsGiven = given, PresentsMax = npc.GetMaxPresentsByLevel(level),
            };
            // The period ends five hours, or 18,000 seconds, from the moment the scene is opened,
            // so the timer has time left to show.
            return new(npc, friendship, game.Get<ITimeService>().CurrentUtcTimestampInt + 5 * 3600);
        }
    }

    /// <summary>Does something with the view as soon as it is on the screen.</summary>
    static UiNode Once<TView>(TView view, Func<TView, Task> play) where TView : View
    {
        // The view is returned at once and the step waits in the background until it is shown;
        // awaiting it here would hold back the very view it waits for.
        Guard.InBackground(async () =>
        {
            await view.Shown;
            await play(view);
        });
        return view;
    }
}
