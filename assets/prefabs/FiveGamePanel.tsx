import { LargePanel } from '@/match/panel/LargePanel';

export default <LargePanel name="FiveGamePanel" board="five" />;
