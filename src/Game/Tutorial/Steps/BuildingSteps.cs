using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>Ends what buildings do, so that a lesson needn't wait for it.</summary>
public static class BuildingSteps
{
    /// <summary>Seconds between two attempts to unveil a building.</summary>
    const double RetryDelay = 1;

    extension(GuidanceController guidance)
    {
        /// <summary>The player pays for it, or declines to. False if the request fails.</summary>
        public Task<bool> SkipConstructionAction(Entity building) =>
            guidance.SkipAsync(building, guidance.Get<IBuildingService>().SkipConstructionAsync(building));

        /// <inheritdoc cref="SkipConstructionAction"/>
        public Task<bool> SkipProductionAction(Entity building) =>
            guidance.SkipAsync(building, guidance.Get<IProductionService>().SkipProductionAsync(building));

        /// <summary>
        /// Costs nothing. The server allows it a few times, and only to newcomers: then the step fails.
        /// </summary>
        public Task SkipAllConstructionsAction() =>
            guidance.SkipAllForFreeAsync(building => building.IsBuildingUnderConstruction);

        /// <summary>The same for what is being made. Rent, for example, can't be skipped, and is left alone.</summary>
        public Task SkipAllProductionsAction() => guidance.SkipAllForFreeAsync(
            building => building.IsIn(BuildingState.Production) && building.TryGet<ProductionData>(out var production)
                && production.Recipe is { CanSkipProduction: true, HasConstantProduction: false });

        /// <summary>Unveils a building. If it is still being built, this waits.</summary>
        public async Task FinishConstructionAction(Entity building, int maxRetries = 5)
        {
            for (var retries = 0;; retries++)
            {
                await guidance.UntilAsync(() => !building.IsBuildingUnderConstruction);
                if (!building.IsBuildingReadyToUnveil || await guidance.TryFinishAsync(building)) return;
                if (retries == maxRetries) throw guidance.Failure($"Could not finish construction after {retries}!");
                await guidance.DelayAsync(RetryDelay);
            }
        }

        /// <summary>Doesn't wait for the goods.</summary>
        public void HarvestProductionAction(Entity building)
        {
            var production = guidance.Get<IProductionService>();
            Guard.InBackground(() => production.TryCollectProductAsync(building));
        }

        async Task<bool> SkipAsync(Entity building, Task<bool> skipping, [CallerMemberName] string step = "")
        {
            var isDone = await guidance.AttemptAsync(skipping, step);
            building.Remove<InteractableObjectSelectedTag>();
            return isDone;
        }

        /// <summary>One after the other. What begins meanwhile isn't skipped.</summary>
        async Task SkipAllForFreeAsync(Func<Entity, bool> isWanted, [CallerMemberName] string step = "")
        {
            foreach (var building in guidance.Buildings.Where(isWanted).ToList())
            {
                if (!isWanted(building)) continue;
                // The answer brings the building's new state by itself.
                var request = new FreeSkipBuildingTimeRequest { BuildingId = building.Get<Building>().Id };
                await guidance.AttemptAsync(guidance.Get<INetworkService>().SendNetworkMessageAsync(request), step);
            }
        }

        async Task<bool> TryFinishAsync(Entity building)
        {
            try
            {
                return await guidance.Get<IBuildingService>().FinishBuildingAsync(building).WaitAsync(guidance.Stopped);
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                Log.Exception(nameof(FinishConstructionAction), failure);
                return false;
            }
        }
    }
}
