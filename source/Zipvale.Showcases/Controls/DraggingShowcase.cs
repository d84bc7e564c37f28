/*
 * Builds a board with a scrolling row of trains and keeps a copy of every train that is dropped
 * high enough above that row. Build goes from the touch and camera managers to the asset manager,
 * then the list of holders, the row that scrolls them, and last the table that listens to the row.
 * AddTrain makes both the pictures in the row and the trains that stay on the board. A drop
 * reaches Table, which adds a DroppedItem and has it load its train by id.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>A row of trains to pull out. Each stays where it is dropped, to be moved, turned and pinched.</summary>
[SceneName(
    "Showcase/Dragging",
    About = "pull trains out of a row, then move them, or turn and pinch them with two fingers"
)]
internal sealed class DraggingShowcase : SceneRecipe
{
    /// <summary>
    /// The row is placed here, and Table measures its drop limit from the same value, so both move
    /// together.
    /// </summary>
    private const float RowY = -270;

    protected override void Build()
    {
        new SceneObject(nameof(TouchManager), typeof(TouchManager));
        new SceneObject(nameof(CameraManager), typeof(CameraManager));
        var board = ScreenParts.AddGroup(null, "Board");
        ScreenParts.AddMenuGround(board);
        new SceneObject("Assets").AddComponent<ScrollItemAssetManager>(assets =>
        {
            // With the default loading off, the handler below supplies the object through its ref
            // parameter. The ids are the character names that the holders get as _itemID, so
            // AddTrain can use them as picture names.
            assets.UseDefaultLoadDropItem = false;
            assets.OnLoadedDropItem += (string id, ref SceneObject? item) => item = AddTrain(board, id);
        });

        var list = ScreenParts.AddGroup(board, "Trains");
        foreach (var name in GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.Values)
        {
            var holder = ScreenParts.AddGroup(list, name);
            holder.AddComponent<DraggableScrollDataItem>(item =>
                (item._itemID, item.ToBeDisplayed) = (name, AddTrain(holder, name))
            );
        }

        var place = ScreenParts.AddGroup(board, "Row", y: RowY);
        var data = list.AddComponent<ScrollData>();
        var manager = place.AddComponent<DraggableItemContainerManager>();
        var row = place.AddComponent<DraggableScrollItemController>(row =>
        {
            (row.InitialScrollData, row.ItemContainersManager) = (data, manager);
            (row.ScrollBehaviourType, row.FixedPadding) = (ScrollItemBehaviour.Momentum, 20);
            row.BeginClippingPoint = ScreenParts.AddGroup(place, "Begin", -683);
            row.EndClippingPoint = ScreenParts.AddGroup(place, "End", 683);
        });
        var area = ScreenParts.AddGroup(place, "Area", z: -20);
        area.AddComponent<BoxCollider>(static box => box.Size = new Vector3(1820, 200, 0));
        area.AddComponent<ScrollTouchController>(area => area.ScrollItemController = row);
        board.AddComponent<Table>(table =>
            (table.SubjectsList, table.SelectedItemId) = (
                [row],
                ScreenParts.AddWords(board, "Pull a train up", 0, 330, 44)
            )
        );
    }

    private static SceneObject AddTrain(Transform parent, string name)
    {
        var train = ScreenParts.AddGroup(parent, name);
        train.AddComponent<BoxCollider>(static box => box.Size = new Vector3(210, 180, 0));
        ScreenParts.AddPicture(train, "Characters/" + name, 210, 180);
        return train.SceneObject;
    }

    /// <summary>Keeps the trains that are dropped above the row, with the latest one in front.</summary>
    private sealed class Table : DraggableScrollItemControllerModuleExample
    {
        /// <summary>
        /// Falls by 0.1 with each kept train, so the first lies at 199.9 and the next at 199.8,
        /// nearer to the viewer.
        /// </summary>
        private float _depth = 200;

        protected override void Start()
        {
            base.Start();
            CameraManager.Instance.MainCamera = CameraManager.Instance.GUICamera;
        }

        protected override void OnItemTouchDrop(ItemContainer itemContainer)
        {
            base.OnItemTouchDrop(itemContainer);
            // The limit is -270 + 150 = -120. A train let go at -100 stays on the board, while one
            // let go at -130 counts as still in the row and leaves nothing behind.
            if (itemContainer.Transform.Position is { Y: > RowY + 150 } place)
            {
                ScreenParts
                    .AddGroup(Transform, "Dropped", place.X, place.Y, _depth -= 0.1f)
                    .AddComponent<DroppedItem>()
                    .LoadDropItem(itemContainer.ItemID);
            }
        }
    }
}
