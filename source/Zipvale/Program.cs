using Zipvale.Content;
using Zipvale.Engine;

#if DEBUG
Application.IsDevelopmentBuild = true;
#endif
return Host.Run(args, typeof(GameStart).Assembly, GameStart.Plan);
