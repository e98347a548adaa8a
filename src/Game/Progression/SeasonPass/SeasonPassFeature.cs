using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass;

sealed class SeasonPassFeature : IFeature
{
    public void AddTo(GameSetup game) => game.Service(new NoSeasonPass());
}

/// <summary>No season runs.</summary>
sealed class NoSeasonPass : ISeasonPassService
{
    public int TimeInSecondsUntilEventEndToShowNotification => 86_400;

    public bool TryGetRunningSeasonPassEvent([NotNullWhen(true)] out EventParam? season)
    {
        season = null;
        return false;
    }

    public Task OpenSeasonPassDialogAsync(SeasonFestivalQuestNotificationData? task) => Task.CompletedTask;
}
