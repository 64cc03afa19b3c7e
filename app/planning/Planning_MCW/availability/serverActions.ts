/*
 * Declares the two actions that read extra availability, each with the shape of its inputs and
 * outputs.
 */
import { boolean, integer, list, longInteger, serverModule } from '#app/platform';
import { AvailabilityStrRec, LongIntegerLongInteger2Record } from '../records';

const action = serverModule('Planning_MCW', 10);

export const GetAvailabilityTotals = action(
  'GetTotals',
  'Yf1oS8cKm4AwN6iRx2EhVg',
  { StoreId: longInteger },
  { Totals: LongIntegerLongInteger2Record },
  { at: 'Availability/WB_AvailabilityList', kind: 'DataAction' },
);
/**
 * The list block spreads its own inputs into this call, so StoreId and IsArchive must keep the
 * same names here as in its props.
 */
export const GetAvailabilityRows = action(
  'GetRows',
  'dL7zG0tPb3UjQ5eMv9XnCw',
  { StoreId: longInteger, IsArchive: boolean, MaxRecords: integer },
  { Rows: list(AvailabilityStrRec) },
  { at: 'Availability/WB_AvailabilityListBlock', kind: 'DataAction' },
);
