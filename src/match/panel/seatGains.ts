import { clock, type Point } from '@/engine';
import { isAtLeft, isFar } from '../state/sides';

// What a seat has won or lost is told on the outer edge of its house: there it covers no button, name or token.

/** Across the board, and for the seats across the device and on this side of it. */
const edge = { x: 226, far: 315, near: -347 };

/** Where that is in the space of the game panel. */
export const gainPlace = (seat: number): Point => ({
  x: isAtLeft(seat) ? -edge.x : edge.x,
  y: isFar(seat) ? edge.far : edge.near,
});

/** From when on each seat's place is free, in ms of the clock. */
const freeFrom: number[] = [];

/** Takes a seat's place for so many seconds, and tells in how many they begin: one thing is read after the other. */
export function takeTurn(seat: number, seconds: number): number {
  const now = clock.elapsed();
  const begin = Math.max(now, freeFrom[seat] ?? 0);
  freeFrom[seat] = begin + seconds * 1000;
  return (begin - now) / 1000;
}
