"""Pictures of models, rendered by Cycles, for quick looks while modelling."""

import math

import bpy
from mathutils import Matrix, Vector

from kit import SURFACES, join, linear


def render(
    model, path, angles, width, height, samples, baked=False, tilt=8, lens=70, ground="C9C3A0", aim=None, size=None
):
    """Shows the model once for each angle, side by side; without a ground the background is transparent.
    `aim` and `size` frame a detail: the point to look at and the height that the picture shows."""
    scene = bpy.context.scene
    for kind in (bpy.data.objects, bpy.data.meshes, bpy.data.materials):
        for thing in list(kind):
            kind.remove(thing)
    _light(scene)
    meshes, low, high = _meshes(model, baked)
    middle = Vector(aim) if aim else (low + high) / 2
    long = max(high.x - low.x, high.y - low.y) * 1.12
    tall = size or max((high.z - low.z) * 1.2, long * len(angles) * height / width)
    spread = tall * width / height / len(angles)
    distance = tall * lens / 24
    for index, angle in enumerate(angles):
        offset = (index - (len(angles) - 1) / 2) * spread
        # The lens sees the outer copies from the side, so each copy is turned back by that angle.
        turn = Matrix.Rotation(math.radians(angle) - math.atan2(offset, distance), 4, "Z")
        place = Matrix.Translation((offset, 0, middle.z)) @ turn @ Matrix.Translation(-middle)
        for mesh in meshes:
            copy = bpy.data.objects.new(mesh.name, mesh)
            copy.matrix_world = place
            if mesh.name in model.glass:  # lets the light in
                copy.visible_shadow = copy.visible_diffuse = False
            scene.collection.objects.link(copy)
    if ground:
        floor = bpy.data.meshes.new("ground")
        floor.from_pydata([(-60, -60, low.z), (60, -60, low.z), (60, 60, low.z), (-60, 60, low.z)], [], [(0, 1, 2, 3)])
        floor.materials.append(_material("ground", 0.8, 0, ground))
        scene.collection.objects.link(bpy.data.objects.new("ground", floor))
    camera = bpy.data.objects.new("camera", bpy.data.cameras.new("camera"))
    camera.data.sensor_fit, camera.data.sensor_height, camera.data.lens = "VERTICAL", 24, lens
    lift = math.radians(tilt)
    away = Vector((0, -math.cos(lift), math.sin(lift))) * distance
    camera.matrix_world = Matrix.Translation(Vector((0, 0, middle.z)) + away) @ Matrix.Rotation(math.pi / 2 - lift, 4, "X")
    scene.collection.objects.link(camera)
    scene.camera = camera
    settings = scene.render
    settings.engine = "CYCLES"
    settings.resolution_x, settings.resolution_y, settings.resolution_percentage = width, height, 100
    settings.film_transparent = not ground
    settings.image_settings.file_format, settings.image_settings.color_mode = "PNG", "RGBA"
    settings.threads_mode, settings.threads = "FIXED", 4
    scene.cycles.samples, scene.cycles.use_denoising = samples, False
    scene.cycles.max_bounces = 4
    scene.view_settings.view_transform, scene.view_settings.look = "Standard", "None"
    settings.filepath = path
    bpy.ops.render.render(write_still=True)


def _light(scene):
    world = scene.world or bpy.data.worlds.new("sky")
    scene.world = world
    world.use_nodes = True
    background = world.node_tree.nodes["Background"]
    background.inputs[0].default_value = (*linear("A9D8FF"), 1)
    background.inputs[1].default_value = 0.75
    sun = bpy.data.objects.new("sun", bpy.data.lights.new("sun", "SUN"))
    sun.data.energy, sun.data.angle, sun.data.color = 3.2, 0.15, (1, 0.93, 0.82)
    sun.matrix_world = Matrix.Rotation(math.radians(20), 4, "Z") @ Matrix.Rotation(math.radians(48), 4, "X")
    scene.collection.objects.link(sun)


def _meshes(model, baked):
    parts = {node: join(shapes) for node, shapes in model.nodes.items() if shapes and node not in model.hidden}
    colours = model.shaded(parts) if baked else {node: part.colours for node, part in parts.items()}
    materials = [_material(name, *values) for name, values in SURFACES.items()]
    meshes = []
    for node, part in parts.items():
        mesh = bpy.data.meshes.new(node)
        mesh.from_pydata(part.points.tolist(), [], part.triangles.tolist())
        for material in materials:
            mesh.materials.append(material)
        order = {name: index for index, name in enumerate(SURFACES)}
        mesh.polygons.foreach_set("material_index", [order[surface] for surface in part.surfaces])
        mesh.polygons.foreach_set("use_smooth", [True] * len(part.triangles))
        mesh.use_auto_smooth = True
        mesh.normals_split_custom_set_from_vertices(part.normals.tolist())
        paint = mesh.color_attributes.new("paint", "FLOAT_COLOR", "POINT")
        paint.data.foreach_set("color", [value for colour in colours[node] for value in (*colour, 1)])
        meshes.append(mesh)
    points = [point for part in parts.values() for point in (part.points.min(0), part.points.max(0))]
    return meshes, Vector(map(min, zip(*points))), Vector(map(max, zip(*points)))


def _material(name, roughness, metalness, colour=None):
    material = bpy.data.materials.new(name)
    material.use_nodes = True
    nodes = material.node_tree.nodes
    shader = nodes["Principled BSDF"]
    shader.inputs["Roughness"].default_value = roughness
    shader.inputs["Metallic"].default_value = metalness
    if colour:
        shader.inputs["Base Color"].default_value = (*linear(colour), 1)
    else:
        paint = nodes.new("ShaderNodeVertexColor")
        paint.layer_name = "paint"
        links = material.node_tree.links
        links.new(paint.outputs["Color"], shader.inputs["Base Color"])
        # As in the game, the back of a surface is not drawn.
        side, clear, either = (nodes.new(f"ShaderNode{kind}") for kind in ("NewGeometry", "BsdfTransparent", "MixShader"))
        links.new(side.outputs["Backfacing"], either.inputs[0])
        links.new(shader.outputs[0], either.inputs[1])
        links.new(clear.outputs[0], either.inputs[2])
        links.new(either.outputs[0], nodes["Material Output"].inputs[0])
    return material
