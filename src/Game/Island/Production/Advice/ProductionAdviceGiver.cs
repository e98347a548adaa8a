using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Tutorial;
using Kestrel.Tidewood.Game.Ui.Buttons;

namespace Kestrel.Tidewood.Game.Island.Production.Advice;

/// <summary>
/// Somebody with a hint, beside an idle building. It waits unseen for its timer, is shown until it is tapped, speaks
/// once the camera has arrived, and leaves when its second timer has ended.
/// </summary>
readonly record struct ProductionAdviceGiver(Entity Building, ProductionAdviceGiverData Data);

/// <summary>On a building that has a place for an advice giver.</summary>
readonly record struct ProductionAdviceGiverSlot(Vector3 LocalPosition, ProductionAdviceGiverData Data);

readonly record struct ProductionAdviceGiverExpandSpeechBubbleTag;

readonly record struct ProductionAdviceGiverDestroyTag;

abstract class ProductionAdviceGiverSystem : GameSystem
{
    protected Query AdviceGivers => World.With<ProductionAdviceGiver>();

    protected GameDesignGameplaySettings Settings => Get<IGameSettingsService>().GameDesignGameplaySettings;

    protected int PlayerLevel => Get<IPlayerService>().PlayerLevel.Current;

    protected bool IsGuided => Get<ITutorialService>().IsTutorialGuidanceActive;

    protected void StartTimer(Entity adviceGiver, int seconds) => adviceGiver
        .Set(new TimerData(seconds, Get<ITimeService>().CurrentUtcTimestampInt + seconds))
        .Set(new TimerRemainingTime(seconds));
}
