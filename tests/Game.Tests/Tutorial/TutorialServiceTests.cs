/*
 * Tests how the tutorial service orders, ends, repeats and saves its lessons, and when its arrow
 * is visible. Lesson builds small guidances that write "begin" and "end" with their id into the
 * shared list told, and Start hands them to a fresh service and runs it. The tests then let game
 * time pass and compare told with the expected order.
 */
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Data.Stores;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Tutorial;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Game.Tutorial.Steps;

namespace Kestrel.Tidewood.Game.Tests.Tutorial;

public sealed class TutorialServiceTests : IDisposable
{
    readonly TestIsland island = new TestIsland().Enter();
    readonly List<string> told = [];

    public void Dispose() => island.Dispose();

    [Fact]
    public void Lessons_take_turns_parallel_ones_dont_and_what_is_learnt_is_saved_in_order()
    {
        // Opens lesson 3 and at the same moment makes lesson 7 obsolete.
        var gate = new Value<bool>();
        var tutorial = Start(
            Lesson(3, endsWhen: gate), Lesson(1),
            Lesson(5) with { IsParallel = true },
            Lesson(7) with { ObsolescenceConditions = ConditionList.All(gate) });

        island.Player.RunFor(1);
        // Lesson 3 waits for the gate and holds up lesson 1, while the parallel 5 runs through
        // beside it.
        Assert.Equal(["begin 3", "begin 5", "end 5"], told);
        Assert.True(tutorial.IsNonWaitingTutorialGuidanceActive);

        gate.Current = true;
        island.Player.RunFor(1);
        Assert.Equal(["end 3", "begin 1", "end 1"], told[3..]);
        Assert.False(tutorial.IsTutorialGuidanceActive);
        var saved = island.Get<IRemoteKeyValueStorageService>().Get(RemoteKeys.TutorialFinishedGuidanceIds);
        // The ids stand in the order of finishing. Lesson 7 never began, yet is saved as done
        // because it became obsolete.
        Assert.Equal("5,3,1,7", saved);
    }

    [Fact]
    public void A_failed_lesson_leaves_nothing_on_the_screen_and_comes_again_with_the_next_start()
    {
        var fails = new Value<bool>(true);
        var tutorial = Start(Lesson(1, fails: fails), Lesson(2));

        island.Player.RunFor(1);
        Assert.Equal(["begin 1"], told);
        Assert.Null(island.Player.Find<TutorialUiBlocker>());
        Assert.Null(island.Player.Find<UiFloatingArrowBehaviour>());
        // The failure is reported once, and lesson 2 has not begun in place of the failed one.
        Assert.Contains("Suspending tutorial", Assert.Single(island.Errors));
        island.Errors.Clear();

        // The same service is started again, so lesson 1 begins a second time. The slice below
        // leaves out its first "begin 1".
        fails.Current = false;
        island.Run(tutorial.StartTutorialAsync);
        island.Player.RunFor(1);
        Assert.Equal(["begin 1", "end 1", "begin 2", "end 2"], told[1..]);
    }

    [Fact]
    public void Skipping_ends_all_that_are_due_and_damaged_progress_is_passed_over()
    {
        // Must be stored before Start, which loads the progress. The 2 counts, the empty entry and
        // the x are ignored.
        island.Get<IRemoteKeyValueStorageService>().Set(RemoteKeys.TutorialFinishedGuidanceIds, "2,,x");
        var never = new Value<bool>();
        var tutorial = Start(Lesson(1, endsWhen: never), Lesson(2), Lesson(3, endsWhen: never));

        tutorial.SkipTutorial();
        island.Player.RunFor(3);

        // Lesson 2 was already finished. The others are cut off while waiting, so neither writes
        // its "end".
        Assert.Equal(["begin 1", "begin 3"], told);
        Assert.True(tutorial.IsTutorialGuidanceFinished(1) && tutorial.IsTutorialGuidanceFinished(3));
    }

    [Fact]
    public void No_arrow_shines_at_a_button_that_lies_in_the_dark_behind_a_dialog()
    {
        var button = island.Player.Wait<StorageButton>();
        island.Get<ITutorialService>().ShowUiFloatingPointer(button);
        island.Player.RunFor(.5);
        var arrow = island.Player.Wait<UiFloatingArrowBehaviour>();
        Assert.Equal(1, arrow.Opacity);
        // Opens the dialog that covers the button. The arrow stays in place but turns invisible.
        island.Player.Click(button);
        island.Player.RunFor(.5);
        Assert.Equal(0, arrow.Opacity);
    }

    /// <summary>Shows something, waits, and clears nothing itself.</summary>
    TutorialGuidance Lesson(int id, IValue<bool>? endsWhen = null, IValue<bool>? fails = null) =>
        new(id, new($"lesson {id}", async guidance =>
        {
            told.Add($"begin {id}");
            guidance.BlockUnblockAllUiAction(isBlocked: true);
            guidance.UndoAtEnd(island.Get<ITutorialService>().HideUiFloatingPointer);
            // Thrown after the blocker is up and the undo is registered, so a failing lesson has
            // something to clean up.
            if (fails?.Current == true) throw guidance.Failure();
            await guidance.UntilAsync(() => endsWhen?.Current ?? true);
            told.Add($"end {id}");
            return true;
        }));

    TutorialService Start(params TutorialGuidance[] lessons)
    {
        // The finished ids are loaded before the start, or lessons already done would begin again.
        var tutorial = new TutorialService(lessons);
        tutorial.Initialize(island.Player.Ui.Stage);
        tutorial.LoadFinishedGuidances();
        island.Run(tutorial.StartTutorialAsync);
        return tutorial;
    }
}
