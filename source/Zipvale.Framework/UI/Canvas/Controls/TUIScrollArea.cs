/*
 * Tags the engine's scroll area as part of the canvas kit.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

public sealed class TUIScrollArea : ScrollArea, ITUIElement;
