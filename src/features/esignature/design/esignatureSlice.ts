/*
 * Keeps the guid and deadline of the document in the design view, and stores each deadline
 * together with its formatted text so that the two stay in step. A reset replaces the whole state;
 * setting a deadline keeps the guid.
 */
import { type Reducer, store } from '#app/store';
import { dateUtils } from '#base/dates/dateUtils';

/** The document in the design view. */
export interface EsignatureState {
  guid?: string;
  /** ISO text. */
  deadline?: string | null;
  formattedDeadline?: string | null;
}

declare module '#app/store' {
  interface State {
    esignature: EsignatureState;
  }
  interface Actions {
    RESET_ESIGNATURE: { esignature: EsignatureState };
    SET_DEADLINE: { deadline: string | null };
  }
}

/**
 * A null or empty deadline gives a null text, so `getDateTime` is called only with some text.
 */
const deadlineFields = (deadline: string | null) => ({
  deadline,
  formattedDeadline: deadline ? dateUtils.getDateTime(deadline) : null,
});

export const esignatureSlice: Reducer<'esignature'> = (state = {}, action) => {
  if (action.type === 'RESET_ESIGNATURE') return { ...action.esignature };
  if (action.type === 'SET_DEADLINE') return { ...state, ...deadlineFields(action.deadline) };
  return state;
};

export function resetEsignature(guid: string, deadline: string | null): void {
  store.dispatch({ type: 'RESET_ESIGNATURE', esignature: { guid, ...deadlineFields(deadline) } });
}
