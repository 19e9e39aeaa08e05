import { LargePanel } from '@/match/panel/LargePanel';

export default <LargePanel name="SixGamePanel" board="six" />;
