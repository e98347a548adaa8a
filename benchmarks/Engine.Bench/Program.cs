/*
 * Runs the engine's benchmarks one after another, in this order.
 */
using Kestrel.Tidewood.Engine.Bench;

// ./bench Engine
EntityLoops.Run();
SleepingSystems.Run();
LargeWorld.Run();
Interface.Run();
