using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>Lets people introduce things one by one, each in a quiet moment. The latest news come first.</summary>
sealed class Introductions(GameSetup game)
{
    /// <summary>Who does something else each time doesn't want to know.</summary>
    const int MostTries = 3;

    readonly List<Introduction> all = [];
    readonly QuietMomentCondition quietMoment = new(game.Stage);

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
        game.Lesson(new(introduction.Id, new(introduction.Name, async guidance =>
        {
            tries++;
            var hasFollowed = await guidance.IntroduceAsync(introduction);
            isInterrupted = !hasFollowed && !QuietMomentCondition.HasJustTheIsland(game.Stage.Tools);
            if (hasFollowed) await introduction.FollowUpAsync(guidance);
            return true;
        }))
        {
            IsPutOff = () => isInterrupted && tries < MostTries,
            StartingConditions = ConditionList.All(
                quietMoment, introduction.Condition ?? ConditionList.All(), When(() => introduction == FindNext())),
            ObsolescenceConditions = ConditionList.Any(When(() => introduction.IsObsolete(game.Stage.Tools))),
        });
    }

    Introduction? FindNext() => all.Where(each => each.IsDue(game.Stage.Tools)).MaxBy(each => each.Level);

    /// <summary>Asked when the others change.</summary>
    IValue<bool> When(Func<bool> isTrue) => new EventCondition(game.Stage.Events, isTrue);
}
