using Kestrel.Tidewood.Game.Bench;

// ./bench Game
DesignLoading.Run();
Answers.Run();
HourOfPlay.Run();
