import type { ProtocolSession } from './engine/protocolClient'
import type { Rectangle } from './webContents'

export interface Point {
  x: number
  y: number
}

export interface Display {
  bounds: Rectangle
  /** Without the system's bars. */
  workArea: Rectangle
  scaleFactor: number
}

const unseenDisplay: Display = {
  bounds: { x: 0, y: 0, width: 1280, height: 800 },
  workArea: { x: 0, y: 0, width: 1280, height: 800 },
  scaleFactor: 1,
}

/** The primary display first. Known once a window is open. */
let displays: Display[] = [unseenDisplay]

/** Asks the engine anew, since displays come and go. */
export async function updateDisplays(session: ProtocolSession): Promise<void> {
  const { screenInfos } = await session.send('Emulation.getScreenInfos')
  displays = screenInfos
    .toSorted((one, other) => Number(other.isPrimary) - Number(one.isPrimary))
    .map((info) => ({
      bounds: { x: info.left, y: info.top, width: info.width, height: info.height },
      workArea: {
        x: info.availLeft,
        y: info.availTop,
        width: info.availWidth,
        height: info.availHeight,
      },
      scaleFactor: info.devicePixelRatio,
    }))
}

export const screen = {
  getDisplayNearestPoint(point: Point): Display {
    return displays.reduce((one, other) =>
      distance(other.bounds, point) < distance(one.bounds, point) ? other : one,
    )
  },

  /** A place of at most this size that lies within the display's work area as a whole. */
  placeWithin({ x, y, width, height }: Rectangle): Rectangle {
    const { workArea: area } = screen.getDisplayNearestPoint({ x, y })
    const size = { width: Math.min(width, area.width), height: Math.min(height, area.height) }
    return {
      ...size,
      x: Math.max(area.x, Math.min(x, area.x + area.width - size.width)),
      y: Math.max(area.y, Math.min(y, area.y + area.height - size.height)),
    }
  },

  /** The system tells the pointer's place over our own windows only: the primary display's middle. */
  getCursorScreenPoint(): Point {
    const { x, y, width, height } = displays[0].bounds
    return { x: Math.round(x + width / 2), y: Math.round(y + height / 2) }
  },
}

function distance({ x, y, width, height }: Rectangle, point: Point): number {
  return Math.hypot(
    Math.max(x - point.x, 0, point.x - x - width),
    Math.max(y - point.y, 0, point.y - y - height),
  )
}
