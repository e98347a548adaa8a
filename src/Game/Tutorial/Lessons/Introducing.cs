using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>How people show something new: with few words, and never for longer than the player likes.</summary>
static class Introducing
{
    /// <summary>
    /// Seconds until whoever does nothing about it is left alone; whoever does something else is at once.
    /// </summary>
    const double Patience = 60;

    extension(GuidanceController guidance)
    {
        double Now => guidance.Stage.Loop.Now;

        bool IsPlayerFree => QuietMomentCondition.HasJustTheIsland(guidance.Stage.Tools)
            && !guidance.Get<IGuidanceService>().IsShowingGuidance;

        /// <summary>Whether there is something to point at. If not, nobody speaks.</summary>
        public bool CanIntroduce(Introduction news) => news.Find(guidance).IsThere || news.FindWay(guidance).IsThere;

        /// <summary>Answers whether the player has pressed what is new.</summary>
        public async Task<bool> IntroduceAsync(Introduction news)
        {
            var end = guidance.Now + Patience;
            Guard.InBackground(() => guidance.SayUntilBusyAsync(news.Person, news.Name));
            var hasFollowed = await guidance.LeadAsync(
                until: guidance.WatchForPress(() => news.Find(guidance)),
                isLost: _ => guidance.Now > end || !guidance.IsPlayerFree,
                LeadingReason.News,
                () => guidance.WithFold(news.Find(guidance)), () => guidance.WithFold(news.FindWay(guidance)));
            guidance.HideTutorialWidgetAction();
            return hasFollowed;
        }

        /// <summary>The only thing of its kind.</summary>
        public Signpost FindPlace<TTag>() => guidance.World.With<TTag>().With<WorldPosition>().FirstOrDefault();

        async Task SayUntilBusyAsync(Id<Character> person, string text)
        {
            await guidance.ShowTutorialWidgetAction(new(new(person), $"introductions.{text}"));
            await guidance.UntilAsync(() => !guidance.IsPlayerFree);
            guidance.HideTutorialWidgetAction();
        }

        /// <summary>Whether the player has pressed this, or whatever stands for it, since the call.</summary>
        public Func<bool> WatchForPress(Func<Signpost> find)
        {
            Pressable? watched = null;
            HeardCondition? clicked = null;
            var tapped = guidance.Hear<InteractedWithObjectEvent>((condition, tap) =>
                condition.IsTrue |= find().Thing is { Exists: true } thing && MeantBy(tap.Entity) == MeantBy(thing));
            return () =>
            {
                if (find().Control is Pressable button && button != watched)
                    clicked = guidance.ButtonClickedCondition(watched = button);
                return tapped.IsTrue || clicked is { IsTrue: true };
            };
        }

        /// <summary>In a small window a button may lie in a fold, which comes first.</summary>
        Signpost WithFold(Signpost next) =>
            next.Control is { } control ? guidance.Get<IHud>().FindFoldOf(control) ?? control : next;
    }

    /// <summary>Signs, arrows and figures stand for something else.</summary>
    public static Entity MeantBy(Entity tapped) =>
        tapped.TryGet<TutorialPointerTarget>(out var pointer) ? MeantBy(pointer.Thing)
        : tapped.TryGet<InteractionForward>(out var forward) ? MeantBy(forward.TargetEntity)
        : tapped;
}
