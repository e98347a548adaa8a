using Kestrel.Tidewood.Engine.Bench;

// dotnet run -c Release --project bench/Engine.Bench
EntityLoops.Run();
SleepingSystems.Run();
