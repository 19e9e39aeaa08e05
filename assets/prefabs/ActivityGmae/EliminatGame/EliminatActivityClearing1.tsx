import { Clearing } from '@/lobby/activities/fish/Clearing';

export default <Clearing title="EliminatGame.Total_Win" size={76} animals={['green', 'octopus', 'puffer']} />;
