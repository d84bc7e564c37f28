/*
 * Tags the engine's shape and rectangle masks as canvas kit parts.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

public sealed class TUIMask : ShapeMask, ITUIElement;

public sealed class TUIRectClipMask : RectMask, ITUIElement;
