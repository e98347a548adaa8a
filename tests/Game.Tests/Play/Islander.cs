using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Stores;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.Ui;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;
using Kestrel.Tidewood.Game.Tests.Tutorial;
using Kestrel.Tidewood.Game.Tutorial;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tests.Play;

/// <summary>
/// Somebody who plays the whole game: looks at the screen, follows the quests, and does one thing after the other.
/// </summary>
sealed class Islander(TestIsland island)
{
    /// <summary>So long it waits when there is nothing to do.</summary>
    public static readonly TimeSpan Pause = TimeSpan.FromSeconds(10);

    /// <summary>Between two things people look and think.</summary>
    static readonly TimeSpan Thought = TimeSpan.FromSeconds(2);

    readonly Dictionary<string, (int Tries, int Hits, string Miss)> byHand = [];
    string? miss;

    public IReadOnlyList<IHabit> Habits { get; init; } = HabitList.Create();

    public TestIsland Island => island;

    public VirtualPlayer Hand => island.Player;

    public DesignData Design => island.Options.Design;

    public int Level => Get<IPlayerService>().PlayerLevel.Current;

    /// <summary>When it last looked at the clock. What becomes ready later waits for the next look.</summary>
    public DateTimeOffset Now { get; private set; }

    public int Timestamp => (int)Now.ToUnixTimeSeconds();

    DateTimeOffset Clock => island.Server.Time.GetUtcNow();

    /// <summary>
    /// How often a thing is done with the mouse before the player calls the operation behind the button instead. Two
    /// months of pressing would take an hour.
    /// </summary>
    public int TimesByHand { get; init; } = int.MaxValue;

    /// <summary>
    /// How often each thing was tried with the mouse, how often that worked, and what was missing when it last didn't.
    /// </summary>
    public IReadOnlyDictionary<string, (int Tries, int Hits, string Miss)> ByHand => byHand;

    /// <summary>Whether the visit is about to end: what is started now may take until tomorrow.</summary>
    public bool IsLeaving { get; private set; }

    public IEnumerable<Entity> Buildings => Get<Engine.Entities.World>().With<Building>().Without<OtherPlayerOwnedTag>()
        .Where(building => building.Get<Building>().Id != 0).OrderBy(building => building.Get<Building>().Id);

    /// <summary>What the open quests of all kinds still ask for.</summary>
    public IEnumerable<(QuestTask Task, int Left)> Tasks => TasksOf(Quests);

    /// <summary>The same for those of the story.</summary>
    public IEnumerable<(QuestTask Task, int Left)> StoryTasks =>
        TasksOf(Get<IQuestService>().DefaultQuests.GetAllQuests());

    IEnumerable<(QuestTask Task, int Left)> TasksOf(IEnumerable<QuestParam> quests) =>
        from quest in quests
        where quest.State == QuestStateType.InProgress
        let type =
            Get<IQuestService>().TryGetQuestBalancingAsset(quest.QuestId, quest.Type, out var known) ? known : null
        where type is not null
        from open in quest.Task
        let task = type.TryGetQuestTask(open.TaskId)
        where task is not null && !task.IsDone(open.CurrentValue, open.TargetValue)
        select (task, open.TargetValue - open.CurrentValue);

    IEnumerable<QuestParam> Quests
    {
        get
        {
            var quests = Get<IQuestService>();
            QuestParam[] mission = quests.CruiseShipQuests.TryGetActiveCruiseShipQuest(out var active) ? [active] : [];
            return
            [
                .. quests.DefaultQuests.GetAllQuests(), .. mission, .. quests.DailyQuests.GetActiveDailyQuests(),
                .. quests.SeasonalQuests.GetAllSeasonQuests(),
            ];
        }
    }

    public T Get<T>() where T : class => island.Get<T>();

    public long Has(InventoryItemData item) => Get<IPlayerInventoryService>().GetAmount(item);

    /// <summary>Whether it has that much to spare from what it saves.</summary>
    public bool CanPay(IEnumerable<ItemTransaction> costs) => HasBeyond(Savings, costs);

    /// <summary>The same, but for a good reason it takes what it saves for a building.</summary>
    public bool CanSpare(IEnumerable<ItemTransaction> costs) => HasBeyond(Gifts, costs);

    public bool CanPayAtOnce(IEnumerable<ItemTransaction> costs) => costs.All(cost => Has(cost.Item) >= cost.Amount);

    /// <summary>What it wants to build next, before anything else.</summary>
    public BuildingType? Goal { get; set; }

    /// <summary>What goes into the goods that the story asks for.</summary>
    public IReadOnlyList<ItemTransaction> Ingredients { get; set; } = [];

    /// <summary>What it keeps for that and for quests, which smaller things would use up.</summary>
    public IEnumerable<ItemTransaction> Savings => Gifts.Concat(Ingredients).Concat(ForGoal);

    /// <summary>Its coins only once it has the goods.</summary>
    IEnumerable<ItemTransaction> ForGoal
    {
        get
        {
            if (Goal is null) return [];
            var costs = Goal.ConstructionStates.Costs;
            var goods = costs.Where(cost => cost.Item != Design.Constants.SoftCurrency).ToList();
            return CanPayAtOnce(goods) ? costs : goods;
        }
    }

    /// <summary>What quests want to be given.</summary>
    IEnumerable<ItemTransaction> Gifts =>
        from open in Tasks
        where open.Task is { Kind: QuestTaskKind.GiveResource, Item: not null }
        select new ItemTransaction(open.Task.Item!.Value, open.Left);

    /// <summary>In all visits together.</summary>
    public TimeSpan Played { get; private set; }

    public int Visits { get; private set; }

    bool HasBeyond(IEnumerable<ItemTransaction> saved, IEnumerable<ItemTransaction> costs)
    {
        var kept = saved.ToLookup(each => each.Item, each => each.Amount);
        return costs.All(cost => Has(cost.Item) - kept[cost.Item].Sum() >= cost.Amount);
    }

    /// <summary>Plays for a while, and puts the game away.</summary>
    /// <param name="length">How long.</param>
    /// <param name="hasActed">Called after each thing with its habit; null when there was nothing to do.</param>
    /// <param name="hasLookedUp">Called before each thing, when all that came by itself has been taken.</param>
    public void Visit(TimeSpan length, Action<IHabit?>? hasActed = null, Action? hasLookedUp = null)
    {
        var end = Clock + length;
        Visits++;
        while ((Now = Clock) < end)
        {
            IsLeaving = end - Now < TimeSpan.FromMinutes(3);
            FollowLesson();
            LookUp();
            hasLookedUp?.Invoke();
            var habit = Habits.FirstOrDefault(habit => habit.Act(this));
            if (habit is null && IsLeaving) break;
            Hand.Sleep(habit is null ? Pause : Thought);
            Played += Clock - Now;
            hasActed?.Invoke(habit);
        }
        LookUp();
    }

    /// <summary>Does all that there is to do at one moment.</summary>
    /// <param name="isNew">False to go on where the last time was broken off.</param>
    public void Tidy(bool isNew = true)
    {
        const int MostDeeds = 500;
        if (isNew) (Now, Visits) = (Clock, Visits + 1);
        for (var deed = 0; deed < MostDeeds; deed++)
        {
            LookUp();
            if (!Habits.Any(habit => habit.Act(this))) return;
        }
        throw new InvalidOperationException("There is no end to it");
    }

    /// <summary>Does a thing with the mouse, the first times. Answers whether that has worked.</summary>
    public bool TryByHand(string thing, Func<bool> tryIt)
    {
        var (tries, hits, lastMiss) = byHand.GetValueOrDefault(thing, (0, 0, ""));
        if (tries >= TimesByHand) return false;
        AwaitNews();
        miss = null;
        var isHit = tryIt();
        byHand[thing] = (tries + 1, hits + (isHit ? 1 : 0), isHit ? lastMiss : miss ?? "it changed nothing");
        return isHit;
    }

    /// <summary>
    /// Takes what the server has already sent, such as a prize for the last deed. On a busy machine that would come up
    /// a moment later, and cover or close what the hand has just opened.
    /// </summary>
    void AwaitNews()
    {
        // It sends everything in order, so an answer comes last.
        Do(() => Get<INetworkService>().AskAcrossReconnectsAsync(new ServerTimeRequest()));
        Hand.RunFor(.2);
        LookUp();
    }

    /// <summary>
    /// Presses a control, if it is there and nothing covers it, and waits until its action is over. What the HUD has
    /// folded away is unfolded first. What costs gems it presses twice, if the settings ask for that.
    /// </summary>
    public bool Press(UiNode? control, [CallerArgumentExpression(nameof(control))] string name = "")
    {
        if (control is null) return Miss($"nothing is {name}");
        if (Get<IHud>().FindFoldOf(control) is { } fold && Press(fold)) Hand.RunFor(.5);
        for (var tries = 0; !Hand.IsReachable(control); tries++)
        {
            if (tries > 20 || control.IsDestroyed)
                return Miss($"{(control.IsDestroyed ? "gone" : "out of reach")} is {name}");
            if (tries == 5) ScrollView.BringIntoSight(control);
            Hand.RunFor(.1);
        }
        if (control is Pressable { IsAvailable: false }) Miss($"unavailable is {name}");
        var front = Get<IUiStackingService>().Front;
        var isDear = control.All<DoubleTapBehavior>().Any(each => each.Object == control && each.ShouldDoubleTap);
        for (var presses = isDear ? 2 : 1; presses > 0; presses--)
        {
            Hand.ClickAt(control.WindowBounds.Center);
            Hand.RunFor(.15);
            Settle(() => control is not Pressable { IsBusy: true } || Get<IUiStackingService>().Front != front);
        }
        return true;
    }

    /// <summary>The same by name or text.</summary>
    public bool Press(string name) => Press(Hand.Ui.FindControl(name), name);

    /// <summary>Notes why what is tried with the mouse can't work. The first reason counts.</summary>
    public bool Miss(string why)
    {
        miss ??= $"{why} (open: {Get<IUiStackingService>().Front?.GetType().Name ?? "nothing"})";
        return false;
    }

    /// <summary>Waits for a view that a press has opened.</summary>
    public T? See<T>(Func<T, bool>? where = null) where T : class
    {
        T? seen = null;
        for (var wait = 0; wait < 40 && (seen = Hand.Find(where)) is null; wait++) Hand.RunFor(.1);
        if (seen is not null) Hand.RunFor(.4); // It slides in.
        else Miss($"no {typeof(T).Name} came up");
        return seen;
    }

    /// <summary>The same for a row of a list, which may be further down.</summary>
    public T? SeeRow<T>(Func<T, bool> where) where T : UiNode
    {
        const int Steps = 12;
        if (See(where) is { } inSight) return inSight;
        foreach (var list in (Get<IUiStackingService>().Front?.All<ScrollView>() ?? []).ToList())
            for (var step = 0; step <= Steps && list is { Exists: true, Overflow: > 0 }; step++)
            {
                list.ScrollShare = (float)step / Steps;
                Hand.RunFor(.2);
                if (Hand.Find(where) is { } row) return row;
            }
        return null;
    }

    /// <summary>Opens a dialog without the way to it. Its owner would wait for the answer.</summary>
    public void Open(View<bool> dialog) => _ = island.Start(() => Get<IUiStackingService>().AskAsync(dialog));

    /// <summary>The one that a press has started, to its end.</summary>
    public void WatchVideo()
    {
        var video = See<InGameAdvertisementDialog>();
        Hand.RunFor(6);
        Press(video?.FindControl("adverts.collect"));
        Hand.RunFor(1);
    }

    /// <summary>Calls the operation behind a button, and answers the questions that it asks.</summary>
    /// <param name="agrees">Whether it is confirmed when the game asks again.</param>
    public T Do<T>(Func<Task<T>> work, bool agrees = false)
    {
        var started = island.Start(work);
        Settle(() => started.IsCompleted, agrees ? Says.Yes : Says.No);
        return started.GetAwaiter().GetResult();
    }

    public void Do(Func<Task> work) => Do(async () =>
    {
        await work();
        return true;
    });

    /// <summary>Closes what has opened by itself, until there is only the island.</summary>
    /// <param name="until">Stays open, if it is.</param>
    public void LookUp(View? until = null)
    {
        CloseAll(until);
        if (until is { Ended.IsCompleted: false }) return;
        for (var tries = 0; Get<ITidewoodGlobalsService>().ActiveFlags != TidewoodFlag.None; tries++)
        {
            if (tries > 20) throw new InvalidOperationException(
                $"Nothing leads back to the island from {Get<ITidewoodGlobalsService>().ActiveFlags}");
            Hand.Press(Key.Escape);
            Hand.RunFor(.5);
        }
    }

    /// <summary>The same, but stays out at sea.</summary>
    public void CloseAll(View? until = null) =>
        Settle(() => Get<IUiStackingService>().Front is var front && (front is null || front == until), Says.No);

    /// <summary>While one leads, a player does what it points at and nothing else.</summary>
    void FollowLesson()
    {
        var tutorial = Get<ITutorialService>();
        if (tutorial.IsNonWaitingTutorialGuidanceActive)
            new ObedientPlayer(island).PlayUntil(() => !tutorial.IsNonWaitingTutorialGuidanceActive, limit: 600);
    }

    /// <summary>Lets the game go on until something is over.</summary>
    /// <param name="isOver">Asked again and again.</param>
    /// <param name="says">To what stands in the way.</param>
    void Settle(Func<bool> isOver, Says says = Says.Nothing)
    {
        View? last = null;
        for (var tries = 0; !isOver(); tries++)
        {
            if (says != Says.Nothing && Get<IUiStackingService>().Front is { } view)
            {
                if (view != last) tries = 0;
                last = view;
                if (tries > 300) throw new InvalidOperationException($"Nothing closes {view.GetType().Name}");
                if (!view.Ended.IsCompleted && view.Shown.IsCompleted) Answer(view, tries, says);
            }
            else if (tries > 300) return;
            Hand.RunFor(.2);
        }
    }

    void Answer(View view, int tries, Says says)
    {
        // A key meant for the spinner would reach the dialog behind it, if the connection came back just then.
        if (view is NetworkSpinner) return;

        // What doesn't fit is sold, and given up where that can't be.
        if (view is AutoSellDialog)
            Hand.Click(view.Find<ResourceExchangeSlider>() is { IsEnabled: true } slider
                ? slider.Confirm : view.Find<AutoSellLayout>()!.Discard);
        else if (view is FishingCatchDialog fish) Hand.Click(fish.Keep);
        else if (says == Says.Yes && view is not MissingResourcesViewController
            && view.All<Button>().ToList().LastOrDefault(IsConsent) is { } yes) Hand.ClickAt(yes.WindowBounds.Center);
        else if (tries % 5 == 4 && view.All<Button>().ToList().LastOrDefault(Hand.IsReachable) is { } button)
            Hand.ClickAt(button.WindowBounds.Center);
        else if (tries % 20 == 18) Hand.ClickAt(Hand.Ui.WindowBounds.Center); // Somebody has said something.
        else Hand.Press(Key.Escape);
    }

    /// <summary>Blue leads elsewhere, red destroys, and violet costs gems.</summary>
    bool IsConsent(Button button) => button.IsAvailable && Hand.IsReachable(button)
        && (button.Colors == Palette.Green || button.Colors == Palette.Orange);

    enum Says { Nothing, No, Yes }
}
