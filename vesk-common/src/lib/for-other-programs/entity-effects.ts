/*
 * Builds effects that load or save one registered entity and report the outcome as actions with
 * the same entity id. Each effect narrows the action stream to one action class and one entity,
 * then runs the retriever through the chosen flattening operator. The two handler functions put
 * the id in front of the arguments of the success and failure actions.
 */
import { Action } from '@ngrx/store';
import { Observable, OperatorFunction, filter, switchMap } from 'rxjs';
import { ActionClass, ofAction } from '@dalo/store/store-class';
import {
  DataLoad,
  DataLoadError,
  DataLoadSuccess,
  DataSave,
  DataSaveError,
  DataSaveSuccess,
} from '../store/data-store/data-store.actions';
import { handleEffect, handleVeskResponseEffect } from '../store/operators';
import { VeskResponse } from '../http/vesk-response';

interface EntityAction extends Action {
  readonly entityId: string;
}

type Retriever<A, T> = (action: A, index: number) => Observable<T>;
type Projector<A> = (action: A, index: number) => Observable<Action>;
type SuccessClass<T> = new (entityId: string, result: T) => Action;
/**
 * With `never` as its type, the error parameter accepts classes that declare any type of error.
 */
type FailureClass = new (entityId: string, error: never) => Action;

/** Decides what happens when a load starts during another: `switchMap`, `concatMap`, `exhaustMap` or `mergeMap`. */
type Flatten = typeof switchMap;

/** Like `handleEffect`, for actions whose first argument is the entity's id. */
export function handleEntityEffect<A extends EntityAction, T>(
  retrieve: Retriever<A, T>,
  Success: SuccessClass<T>,
  Failure?: FailureClass,
): Projector<A> {
  // The id is known only when an action arrives, so the classes are bound anew for each action. A
  // bound class can still be called with `new`. Without a failure class, undefined is passed on.
  return (action, index) =>
    handleEffect(
      retrieve,
      Success.bind(null, action.entityId),
      Failure?.bind(null, action.entityId),
    )(action, index);
}

/** Like `handleVeskResponseEffect`, for actions whose first argument is the entity's id. */
export function handleEntityVeskResponseEffect<A extends EntityAction, T>(
  retrieve: Retriever<A, VeskResponse<T>>,
  Success: SuccessClass<T>,
  Failure?: FailureClass,
): Projector<A> {
  return (action, index) =>
    handleVeskResponseEffect(
      retrieve,
      Success.bind(null, action.entityId),
      Failure?.bind(null, action.entityId),
    )(action, index);
}

export function entityLoadEffect<T>(
  actions$: Observable<Action>,
  entityId: string,
  retrieve: Retriever<DataLoad, T>,
  flatten: Flatten = switchMap,
): Observable<Action> {
  const load = handleEntityEffect(retrieve, DataLoadSuccess<T>, DataLoadError);
  return actions$.pipe(ofEntity(DataLoad, entityId), flatten(load));
}

/**
 * The retriever gives a `VeskResponse<T>`, but the success action carries the plain `T`.
 */
export function entityLoadVeskResponseEffect<T>(
  actions$: Observable<Action>,
  entityId: string,
  retrieve: Retriever<DataLoad, VeskResponse<T>>,
  flatten: Flatten = switchMap,
): Observable<Action> {
  const load = handleEntityVeskResponseEffect(retrieve, DataLoadSuccess<T>, DataLoadError);
  return actions$.pipe(ofEntity(DataLoad, entityId), flatten(load));
}

/**
 * With the default, a new save of the entity drops the outcome of one still running. Pass
 * `concatMap` to let each finish in turn.
 */
export function entitySaveEffect<T>(
  actions$: Observable<Action>,
  entityId: string,
  retrieve: Retriever<DataSave, T>,
  flatten: Flatten = switchMap,
): Observable<Action> {
  const save = handleEntityEffect(retrieve, DataSaveSuccess<T>, DataSaveError);
  return actions$.pipe(ofEntity(DataSave, entityId), flatten(save));
}

export function entitySaveVeskResponseEffect<T>(
  actions$: Observable<Action>,
  entityId: string,
  retrieve: Retriever<DataSave, VeskResponse<T>>,
  flatten: Flatten = switchMap,
): Observable<Action> {
  const save = handleEntityVeskResponseEffect(retrieve, DataSaveSuccess<T>, DataSaveError);
  return actions$.pipe(ofEntity(DataSave, entityId), flatten(save));
}

/**
 * Filters before the flattening, so that with `switchMap` a load of entity 'a' is not cancelled by
 * a load of entity 'b'.
 */
function ofEntity<A extends EntityAction>(
  actionClass: ActionClass<A>,
  entityId: string,
): OperatorFunction<Action, A> {
  return (actions$) =>
    actions$.pipe(
      ofAction(actionClass),
      filter((action) => action.entityId === entityId),
    );
}
