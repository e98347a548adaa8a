using System.Globalization;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Tests.Play.Habits;

namespace Kestrel.Tidewood.Game.Tests.Play;

/// <summary>Two visits of twenty minutes a day, and what came of them.</summary>
sealed class Diary(Islander player)
{
    static readonly TimeSpan Visit = TimeSpan.FromMinutes(20);

    /// <summary>Hours from the end of a visit to the next.</summary>
    static readonly double[] Pauses = [9, 14 + 1 / 3d];

    HashSet<string> open = [];
    TimeSpan idle;
    int finished;

    public List<Day> Days { get; } = [];

    /// <summary>When each level was reached, and after how many minutes of play.</summary>
    public SortedDictionary<int, (int Day, int Minutes)> Levels { get; } = [];

    /// <summary>What each habit has earned and spent.</summary>
    public Ledger Ledger { get; } = new(player);

    /// <summary>On how many evenings each quest of the story was still open.</summary>
    public Dictionary<string, int> DaysOpen { get; } = [];

    public void Play(int days, Action<Day>? ended = null)
    {
        for (var day = 0; day < days; day++)
        {
            (idle, finished) = (TimeSpan.Zero, 0);
            foreach (var pause in Pauses)
            {
                player.Visit(Visit, Note, Ledger.NoteGifts);
                player.Hand.Sleep(TimeSpan.FromHours(pause));
            }
            Days.Add(Today());
            foreach (var quest in Quests) DaysOpen[quest.Name] = DaysOpen.GetValueOrDefault(quest.Name) + 1;
            ended?.Invoke(Days[^1]);
        }
    }

    void Note(IHabit? habit)
    {
        if (habit is null) idle += Islander.Pause;
        Ledger.Note(habit);
        if (habit is Story) NoteQuests();
        Levels.TryAdd(player.Level, (Days.Count + 1, (int)player.Played.TotalMinutes));
    }

    /// <summary>Those of an event also go with it, so they don't count.</summary>
    void NoteQuests()
    {
        var before = open;
        open = [.. Quests.Where(quest => quest.EventId is null).Select(quest => quest.Name)];
        finished += before.Except(open).Count();
    }

    IEnumerable<StoryQuestType> Quests => player.Get<IQuestService>().DefaultQuests.GetAllQuests()
        .Select(quest => player.Design.Quests[new Id<StoryQuestType>(quest.QuestId)]);

    /// <summary>Each with its level, and how far its open tasks are.</summary>
    public IEnumerable<string> OpenQuests =>
        from quest in player.Get<IQuestService>().DefaultQuests.GetAllQuests()
        let type = player.Design.Quests[new Id<StoryQuestType>(quest.QuestId)]
        let tasks =
            from open in quest.Task
            let task = type.TryGetQuestTask(open.TaskId)
            where task is not null && !task.IsDone(open.CurrentValue, open.TargetValue)
            select $"{task.Kind} {open.CurrentValue}/{open.TargetValue}"
        select $"{type.Name} ({type.Level}: {string.Join(", ", tasks)})";

    /// <summary>The level of the oldest open quest that anybody gets.</summary>
    int Story => Quests.Where(quest => quest is { EventId: null, Requirements: null }).Select(quest => quest.Level)
        .DefaultIfEmpty(player.Level).Min();

    Day Today()
    {
        var constants = player.Design.Constants;
        var limit = player.Get<IPlayerInventoryService>().Limit(InventoryGroupType.Goods).Current ?? 1;
        var goods = player.Design.Resources.Where(good => good.Item.Group == InventoryGroupType.Goods)
            .Select(good => player.Has(good.Item)).Where(amount => amount > 0).ToList();
        return new(Days.Count + 1, player.Level)
        {
            Experience = player.Has(constants.Experience), Coins = player.Has(constants.SoftCurrency),
            Gems = player.Has(constants.HardCurrency), Goods = goods.Count,
            Story = Story, Finished = finished, Full = goods.Count(amount => amount >= limit), Idle = idle,
        };
    }
}

sealed record Day(int Number, int Level)
{
    public long Experience { get; init; }
    public long Coins { get; init; }
    public long Gems { get; init; }

    /// <inheritdoc cref="Diary.Story"/>
    public int Story { get; init; }

    /// <summary>How many quests of the story.</summary>
    public int Finished { get; init; }

    /// <summary>How many kinds lie in the storage.</summary>
    public int Goods { get; init; }

    /// <summary>How many of them fill their shelf.</summary>
    public int Full { get; init; }

    /// <summary>How long there was nothing to do.</summary>
    public TimeSpan Idle { get; init; }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"day {Number,2}: level {Level,2}, story {Story,2}, {Finished} finished, {Experience,7:N0} experience, "
        + $"{Coins,7:N0} coins, {Gems,4} gems, {Goods,2} goods, {Full} full, idle {Idle.TotalMinutes:0.#} min");
}
