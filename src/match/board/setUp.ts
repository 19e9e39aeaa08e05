import type { Component } from '@/engine';
import type { Own } from '../state/own';
import type { Checkerboard } from './Checkerboard';
import { MapGrid } from './MapGrid';
import { PlayerChess } from './PlayerChess';
import type { MatchPanel, SeatViews, StateView } from './partners';

/** Joins the board with what is around it. */
export function join(board: Checkerboard, gamePanel: MatchPanel): void {
  const own: Own<Checkerboard, 'gamePanel' | 'localPlayerView' | 'playerManagerCom' | 'beginPos'> = board;
  const { playerManagerName, beginPos } = board.gameModel;
  const seats = board.node.parent?.getChildByName(playerManagerName);
  own.gamePanel = gamePanel;
  own.localPlayerView = board.node.part<Component & StateView>('LocalPlayerView');
  own.playerManagerCom = seats?.getComponent<Component & SeatViews>(playerManagerName) ?? null;
  own.beginPos = beginPos;
}

export function makeTokens(board: Checkerboard): void {
  const own: Own<Checkerboard, 'playerChess'> = board;
  const playerChess = board.node.getChildByName('player_Chess')?.getComponent(PlayerChess);
  own.playerChess = playerChess ?? null;
  playerChess?.init(board);
}

/**
 * Makes the squares and the paths from the children of "map_point". Their names are lists such as "1.14-2.1-3.40":
 * first a seat with the square's id, then, for each further seat, the step at which its path crosses the square.
 * Seats and steps count from 1. Of seat 1 the id is also the step.
 */
export function layOut(board: Checkerboard): void {
  const mapPoint = board.node.child('map_point');
  const { gameModel } = board;
  const grids: MapGrid[] = [];
  const playerGrids: number[][] = Array.from({ length: gameModel.playerMaxCount }, () => []);
  for (const node of mapPoint.children) {
    const parts = node.name.split('-').map((part) => part.split('.').map(Number) as [number, number]);
    const [first, ...others] = parts;
    if (!first) continue;
    const [firstSeat, id] = first;
    const square = new MapGrid(id, node.position, board);
    square.isSpecialPoint = gameModel.isSpecialPoint(id - 1);
    grids[id - 1] = square;
    for (const [seat, step] of firstSeat === 1 ? parts : others) {
      square.playerGridIndex[seat - 1] = step;
      const path = playerGrids[seat - 1];
      if (path && step <= gameModel.playerMaxGrid) path[step - 1] = id;
    }
  }
  const own: Own<Checkerboard, 'mapPoint' | 'grids' | 'playerGrids'> = board;
  own.mapPoint = mapPoint;
  own.grids = grids;
  own.playerGrids = playerGrids;
}
