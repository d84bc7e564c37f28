using Zipvale.Content;
using Zipvale.Engine;
using Zipvale.Showcases;

#if DEBUG
Application.IsDevelopmentBuild = true;
#endif
return Host.Run(args, [typeof(GameStart).Assembly, typeof(ShowcaseGame).Assembly], GameStart.Plan);
