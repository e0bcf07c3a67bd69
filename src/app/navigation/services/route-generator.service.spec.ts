/*
 * Checks the router's configuration after the start, once with runtime routes and once with a
 * failure, which must reach the error handler without stopping the app.
 */
import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { RUNTIME_ROUTES, RouteGeneratorService } from './route-generator.service';

describe('the runtime routes', () => {
  // The cases hold factories, so that the rejected promise is created only when the service
  // injects it and can catch it.
  it.each([
    [
      'come before the static ones',
      () => Promise.resolve([{ path: '12', children: [] }]),
      ['12', 'login'],
      [],
    ],
    [
      'let the app start without them when they fail',
      () => Promise.reject(new Error('broken')),
      ['login'],
      ['Cannot get runtime routes.'],
    ],
  ])('%s', async (_case, useFactory, paths, errors) => {
    const reported: string[] = [];
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: 'login', children: [] }]),
        { provide: RUNTIME_ROUTES, useFactory },
        { provide: ErrorHandler, useValue: { handleError: (error: Error) => reported.push(error.message) } },
      ],
    });
    // Resolves in the failing case too, so the test needs no `catch`.
    await TestBed.inject(RouteGeneratorService).initialized;
    expect(TestBed.inject(Router).config.map(({ path }) => path)).toEqual(paths);
    expect(reported).toEqual(errors);
  });
});
