using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>Lets people introduce things one by one, each in a quiet moment. The latest news come first.</summary>
sealed class Introductions(GameSetup game)
{
    /// <summary>Who does something else each time doesn't want to know.</summary>
    const int MostTries = 3;

    readonly List<Introduction> all = [];
    readonly QuietMomentCondition quietMoment = new(game.Stage);

    /// <summary>Looks around before a lesson begins.</summary>
    GuidanceController Scout => field ??= game.Stage.Root.Add(new GuidanceController(
        new("introductions", _ => Task.FromResult(true))));

    public static void AddTo(GameSetup game)
    {
        var introductions = new Introductions(game);
        Village.AddTo(game, introductions);
        Sea.AddTo(game, introductions);
        Neighbours.AddTo(game, introductions);
        GreaterThings.AddTo(game, introductions);
        FarPlaces.AddTo(game, introductions);
    }

    public void Add(Introduction introduction)
    {
        all.Add(introduction);
        var tries = 0;
        var isInterrupted = false;
        TutorialGuidance lesson = null!;
        lesson = new(introduction.Id, new(introduction.Name, async guidance =>
        {
            tries++;
            var hasFollowed = await guidance.IntroduceAsync(introduction);
            isInterrupted = !hasFollowed && !QuietMomentCondition.HasJustTheIsland(game.Stage.Tools);
            if (isInterrupted && tries == 1) Guard.InBackground(() => FinishOncePressedAsync(lesson, introduction));
            if (hasFollowed) await introduction.FollowUpAsync(guidance);
            return true;
        }))
        {
            IsPutOff = () => isInterrupted && tries < MostTries,
            StartingConditions = ConditionList.All(
                quietMoment, introduction.Condition ?? ConditionList.All(), When(() => introduction == FindNext())),
            ObsolescenceConditions = ConditionList.Any(When(() => introduction.IsObsolete(game.Stage.Tools))),
        };
        game.Lesson(lesson);
    }

    /// <summary>Whoever does something else first, or comes by another way, has followed as well.</summary>
    async Task FinishOncePressedAsync(TutorialGuidance lesson, Introduction introduction)
    {
        var tutorial = game.Get<ITutorialService>();
        var watching = game.Stage.Root.Add(new GuidanceController(new(introduction.Name, async guidance =>
        {
            var isPressed = guidance.WatchForPress(() => introduction.Find(guidance));
            await guidance.UntilAsync(() => isPressed() || tutorial.IsTutorialGuidanceFinished(lesson.Id));
            return true;
        })));
        var isKnown = await watching.ExecuteAsync();
        watching.Destroy();
        if (isKnown) await tutorial.SaveFinishedGuidanceAsync(lesson);
    }

    Introduction? FindNext() => all.Where(each => each.IsDue(game.Stage.Tools)).OrderByDescending(each => each.Level)
        .FirstOrDefault(Scout.CanIntroduce);

    /// <summary>Asked when the others change.</summary>
    IValue<bool> When(Func<bool> isTrue) => new EventCondition(game.Stage.Events, isTrue);
}
