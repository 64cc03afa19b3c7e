export { SyncPlanningCounters as Update_CounterManager } from '../Planning_MCS/counters';
